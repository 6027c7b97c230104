/*
 * Hands posts to the diary in the shape of a submitted web form and reads them back as the pages
 * it shows. Take answers with an empty text when a post is accepted and with some other text when
 * it is refused. What was written is looked for in a page by plain text search, in a second diary
 * over the same folder, or by counting the files.
 */
#include <gtest/gtest.h>

#include "engine/AppFolders.h"
#include "localworld/Diary.h"
#include "tests/core/TestFolder.h"

using LocalWorld::Diary;

class DiaryTest : public testing::Test {
protected:
    // The account is registered first, since posts are taken in its name and its page is found
    // through its key.
    DiaryTest() { diary.Register(1); }

    std::string Write(const std::string& title, const std::string& text,
                      const std::string& privacy = "privacy_public") {
        // Each post brings one picture whose content names the title, so a picture found later can
        // be traced to its post.
        return diary.Take(1, "Anna",
                          {.path = "/api/posts",
                           .parameters = {{"posts[title]", title}, {"posts[body]", text}, {"posts[privacy]", privacy}},
                           .files = {{"a.png", "picture of " + title}}});
    }
    static bool Has(const std::string& page, const std::string& text) { return page.find(text) != page.npos; }
    std::string Own() const { return diary.Show("/" + diary.KeyOf(1)).body; }

    // Members are built in the order of their declaration: the folder stands before the diary asks
    // for its place, and goes after it.
    TestFolder folder;
    Diary diary{AppFolders::Data()};
};

TEST_F(DiaryTest, PostsAndPicturesOutliveTheProgram) {
    EXPECT_EQ(Write("At the pier", "Two crabs\nand a gull"), "");
    EXPECT_EQ(Write("Secret", "Only mine", "privacy_private"), "");
    // Made while the first diary still exists, so it must find on the disk what was written
    // without waiting for that one to close.
    const Diary next(AppFolders::Data());
    ASSERT_TRUE(next.Knows(1));
    const std::string own = next.Show("/" + diary.KeyOf(1)).body, all = next.Show("").body;
    EXPECT_TRUE(Has(own, "Two crabs<br>and a gull") && Has(own, "Only mine")) << own;
    // The empty path is the page of everybody: it has the public post and leaves out the private
    // one, which the owner's page shows.
    EXPECT_TRUE(Has(all, "At the pier") && !Has(all, "Only mine")) << all;
    const std::string place = "/pictures/";
    const std::size_t picture = all.find(place);
    ASSERT_NE(picture, all.npos);
    // The address runs from the place found up to the next '>', so it has to be the last thing in
    // its tag, without a quote.
    EXPECT_EQ(next.Show(all.substr(picture, all.find('>', picture) - picture)).body, "picture of At the pier");
    EXPECT_EQ(next.Show(place + "posts.json").status, 404);
}

TEST_F(DiaryTest, NothingThatIsWrittenActsOnThePage) {
    // The byte \xff occurs nowhere in valid UTF-8 and has to come out as the replacement character
    // EF BF BD. {0} must stay as typed and not be filled in like a placeholder.
    Write("<script>", "\"><img src=x onerror='a'> & \xff {0}");
    EXPECT_TRUE(Has(Own(), "<h3>&lt;script&gt;</h3>")) << Own();
    EXPECT_TRUE(Has(Own(), "&quot;&gt;&lt;img src=x onerror=&#39;a&#39;&gt; &amp; \xEF\xBF\xBD {0}")) << Own();
}

TEST_F(DiaryTest, KeepsTheLastPostsAndNoneThatIsTooLong) {
    EXPECT_NE(Write("Long", std::string(1001, 'x')), "");
    EXPECT_FALSE(Has(Own(), "Long"));
    // Days 0 to 30 are 31 posts, one more than is kept, so day 0 drops out. The full stop keeps
    // "Day 1." from being found in "Day 10."
    for (int i = 0; i < 31; ++i)
        Write("Day " + std::to_string(i) + ".", "");
    EXPECT_FALSE(Has(Own(), "Day 0."));
    EXPECT_TRUE(Has(Own(), "Day 1.") && Has(Own(), "Day 30."));
    const std::filesystem::directory_iterator files(AppFolders::Data() / "diary");
    // Thirty pictures and one other file: the picture of the dropped post must go with it, and the
    // refused post must have left none.
    EXPECT_EQ(std::distance(begin(files), end(files)), 30 + 1);
}
