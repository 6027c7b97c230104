/*
 * Feeds short hand-made PNG and JPEG beginnings to PictureHead::Read and checks the size it finds,
 * or that it finds none in cut or foreign data.
 */
#include <gtest/gtest.h>

#include "engine/PictureHead.h"

using namespace std::string_view_literals;

TEST(PictureHead, TellsTheSizeOfWhatItKnows) {
    constexpr auto kPng = "\x89PNG\r\n\x1a\n\0\0\0\x0dIHDR\0\1\0\0\0\0\2\x80"sv;
    // The height comes before the width here: \1\xC0 is 448 and \3\xC0 is 960. The suffix sv keeps
    // the zero bytes, at which a plain C string would end.
    constexpr auto kJpeg = "\xFF\xD8\xFF\xE0\0\4JF\xFF\xC4\0\3h\xFF\xC2\0\x0b\x08\1\xC0\3\xC0\3"sv;
    const auto png = PictureHead::Read(kPng), jpeg = PictureHead::Read(kJpeg);
    ASSERT_TRUE(png && jpeg);
    EXPECT_EQ(png->width, 65'536u);
    EXPECT_EQ(png->height, 640u);
    EXPECT_EQ(jpeg->width, 960u);
    EXPECT_EQ(jpeg->height, 448u);
    for (std::size_t length = 0; length + 1 < kJpeg.size(); ++length)
        EXPECT_FALSE(PictureHead::Read(kJpeg.substr(0, length))) << length;
    EXPECT_TRUE(PictureHead::Read("\xFF\xD8\xFF\xFF\xC0\0\x0b\x08\1\xC0\3\xC0\3"sv));
    // What has no length may hide the true size behind another one.
    EXPECT_FALSE(PictureHead::Read("\xFF\xD8\xFF\1\0\2\xFF\xC0\0\x0b\x08\0\1\0\1\3"sv));
    EXPECT_FALSE(PictureHead::Read(kPng.substr(0, 23)));
    EXPECT_FALSE(PictureHead::Read("GIF89a\0\1\0\1"sv));
}
