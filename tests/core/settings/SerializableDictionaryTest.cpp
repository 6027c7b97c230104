/*
 * Adds and removes entries and checks that the two parallel lists of keys and values still match
 * by position.
 */
#include <gtest/gtest.h>

#include "core/settings/SerializableDictionary.h"

TEST(SerializableDictionaryTest, KeysAndValuesStayInStep) {
    SerializableDictionary<int, std::string> names;
    names.Add(7, "Orla");
    names.Add(3, "Brandt");
    names.Add(9, "Orla");
    names.Add(3, "Fenna");  // is there already
    names.Remove(7);        // whose name another one has, too
    names.Remove(1);
    EXPECT_EQ(names.keys, (std::vector{3, 9}));
    EXPECT_EQ(names.values, (std::vector<std::string>{"Brandt", "Orla"}));
    EXPECT_EQ(names.GetKeyAccessValue(9), "Orla");
    // A missing key and a position behind the end both give an empty text; the sum is empty only
    // if both are.
    EXPECT_EQ(names.GetKeyAccessValue(7) + names.GetElementAccessValue(2), "");
}
