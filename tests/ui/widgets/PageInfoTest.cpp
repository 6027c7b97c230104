#include <gtest/gtest.h>

#include "ui/widgets/PageInfo.h"

TEST(PageInfoTest, CountsPages) {
    struct Case {
        int size, page, last, shown, start, end;
    };
    for (const Case& c :
         {Case{25, 7, 2, 2, 20, 25}, {20, 1, 1, 1, 10, 20}, {20, -3, 1, 0, 0, 10}, {0, 3, 0, 0, 0, 0}}) {
        Norwend::PageInfo info;
        info.Update(c.size, c.page, 10);
        EXPECT_EQ(info.MaxPage, c.last) << c.size;
        EXPECT_EQ(info.NextPage, c.shown) << c.size;
        EXPECT_EQ(info.DispStart, c.start) << c.size;
        EXPECT_EQ(info.DispEnd, c.end) << c.size;
    }
}
