/*
 * Checks reading the length and the pictures of films, and the player window that shows them. The
 * length is read from films built here byte by byte, the pictures from a real film in the content
 * folder. The window tests open films by made-up names and count how often the end is reported.
 */
#include "engine/AppFolders.h"
#include "engine/Movie.h"
#include "engine/MovieDecoder.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/features/story/UIMoviePlayer.h"

// Four bytes, highest first: 2500 is 0x9C4 and becomes 00 00 09 C4. The cast keeps the lowest
// eight bits of each shifted value.
static std::string Number(std::uint32_t number) {
    std::string bytes;
    for (int shift = 24; shift >= 0; shift -= 8)
        bytes += static_cast<char>(number >> shift);
    return bytes;
}
// The size in front counts itself and the name, four bytes each, so an empty box says 8.
static std::string Box(const std::string& name, const std::string& content) {
    return Number(static_cast<std::uint32_t>(content.size() + 8)) + name + content;
}

TEST(MovieTest, TheHeaderTellsTheLength) {
    // The last two numbers are units per second and length in units: 2500 / 1000 gives 2.5
    // seconds.
    const std::string header = Number(0) + Number(0) + Number(0) + Number(1000) + Number(2500);
    // The header lies one level down, behind two boxes that have to be stepped over, one of them
    // empty.
    const std::string film = Box("ftyp", "isom") + Box("free", "") + Box("moov", Box("mvhd", header));
    EXPECT_FLOAT_EQ(Movie::LengthOf(film), 2.5f);
    for (std::size_t size = 0; size < film.size(); ++size)  // cut off anywhere
        EXPECT_EQ(Movie::LengthOf(film.substr(0, size)), 0) << size;
    // A box that claims far more bytes than there are must give 0 as well.
    EXPECT_EQ(Movie::LengthOf(Number(0xFFFFFFFF) + "moov"), 0);
}

TEST(MovieTest, ThePicturesMoveWithTheTime) {
    const std::string film = Files::Read(AppFolders::Content() / "online/movies/Start.mp4");
    MovieDecoder decoder(film);
    // Fetched only once: MoveTo changes the pixels of this same texture.
    const Shared<Texture> picture = decoder.Picture();
    EXPECT_EQ(picture->Width(), 640);
    EXPECT_EQ(picture->Height(), 360);
    decoder.MoveTo(0.5f);
    const auto early = picture->Pixels();
    decoder.MoveTo(6);
    EXPECT_NE(picture->Pixels(), early);
    decoder.MoveTo(0.5f);  // and back
    EXPECT_EQ(picture->Pixels(), early);
    decoder.MoveTo(100);  // the last one stays
    EXPECT_NE(picture->Pixels(), early);

    EXPECT_THROW(MovieDecoder("no film"), std::runtime_error);
    // Steps of a ninth cut the film at about ten places, beginning with nothing at all. Each piece
    // may play or throw a runtime_error; any other exception fails the test.
    for (std::size_t size = 0; size < film.size(); size += film.size() / 9)
        try {  // cut off anywhere
            MovieDecoder(film.substr(0, size)).MoveTo(7);
        } catch (const std::runtime_error&) {
        }
}

class MoviePlayerTest : public WindowGame {};

TEST_F(MoviePlayerTest, AFilmThatIsNotThereEndsAtOnce) {
    int ends = 0;
    UIMoviePlayer::Show("nothing", {this, [&] { ++ends; }}, false);
    Wait(1);
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(UIMoviePlayer::IsPlaying());  // until whoever opened it closes it
}

TEST_F(MoviePlayerTest, AFilmMayBeLeftOutBeforehand) {
    int ends = 0;
    // Here the player asks first, so the end is reported only once the question is answered with
    // no.
    UIMoviePlayer::Show("ASK_nothing", {this, [&] { ++ends; }}, true);
    Wait(1);
    EXPECT_EQ(ends, 0);
    Press("UIMoviePlayer.OnClickConfirmNo");
    EXPECT_EQ(ends, 1);
}
