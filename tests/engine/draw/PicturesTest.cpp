/*
 * Fills a temporary folder with packed pictures, an index and a list of described pictures, and
 * checks what the lookups return and what is reported about bad input. The fixture points the
 * packaged path at this folder and resets the globals, so each test starts with nothing loaded and
 * writes its files before the first lookup. Separate tests cover packing and scaling of bitmaps.
 * The last two go through the pictures that the game is shipped with.
 */
#include "engine/draw/Pictures.h"

#include "engine/base/Global.h"
#include "engine/base/Report.h"
#include "engine/draw/PackedPicture.h"
#include "engine/draw/TextLayout.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "tests/TempFolder.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstring>

namespace {

/// Pictures from a folder of the test's own, and what was reported about them.
struct PicturesTest : testing::Test {
	TempFolder folder;
	std::string said;

	void SetUp() override {
		Files::MakeFolder(folder / "pictures");
		Files::MakeFolder(folder / "fonts");
		Use(folder.path);
		ListenToReports([this](Severity, std::string_view text) { said += std::string(text) + "\n"; });
	}
	void TearDown() override { Use(""); }
	// The path is set before the globals are reset, so that whatever is loaded afterwards comes
	// from the new folder.
	static void Use(const std::string &packaged) {
		Paths::SetPackaged(packaged);
		ResetGlobals();
	}
	void Write(const std::string &name, std::string_view bytes) { Files::Write(folder / ("pictures/" + name), bytes); }
	bool Said(std::string_view text) const { return said.find(text) != said.npos; }
};

TEST_F(PicturesTest, APackedPictureHasItsScaleAndBorders) {
	// A line holds the scale, four borders, four outside edges and the name. At scale 2 the 20 ×
	// 24 pixels measure 10 × 12, and the outside edge of 2 brings this down to 10 × 10. The
	// borders are not divided by the scale.
	Write("index", "2 4 4 4 4 0 0 0 2 Frame\n");
	Write("Frame.picture", PackedPicture::Pack(Bitmap(20, 24, {255, 0, 0, 255})));
	const Sprite *frame = Pictures::Get("Frame");
	EXPECT_EQ(frame, Pictures::Find("Frame"));
	EXPECT_EQ(frame->Size(), (Vec2{10, 10}));
	EXPECT_EQ(frame->border, (Edges{4, 4, 4, 4}));
	EXPECT_EQ(frame->texture->Get(5, 5), (Pixel{255, 0, 0, 255}));
}

TEST_F(PicturesTest, MissingAndDamagedOnesAreNamedAndReplaced) {
	std::string good = PackedPicture::Pack(Bitmap(8, 8, {255, 0, 0, 255}));
	// Of these, Gone has no file, the files of Short and Noise are damaged, and the last line
	// cannot be read.
	Write("index", "1 0 0 0 0 0 0 0 0 Gone\n1 0 0 0 0 0 0 0 0 Short\n1 0 0 0 0 0 0 0 0 Noise\nnonsense\n");
	Write("Short.picture", std::string_view(good).substr(0, good.size() / 2));
	Write("Noise.picture", "no picture at all, but long enough for a head");
	EXPECT_TRUE(Pictures::Find("Gone") == nullptr);
	EXPECT_TRUE(Said("Gone.picture is missing")) << said;
	EXPECT_TRUE(Said("index: nonsense")) << said;
	// Get gives a visible placeholder where Find gives null, also for a name that is not in the
	// index.
	for (const char *name : {"Gone", "Noise", "ImagePref/Never"}) {
		const Sprite *placeholder = Pictures::Get(name);
		ASSERT_NE(placeholder, nullptr);
		EXPECT_GT(placeholder->texture->Get(64, 64).a, 0) << name;
	}
	EXPECT_GT(Pictures::Get("Short")->texture->Get(4, 4).a, 0);
	EXPECT_TRUE(Said("Short.picture is damaged")) << said;
	said.clear();
	Pictures::Get("ImagePref/Never");
	EXPECT_EQ(said, "") << "told once";
}

TEST_F(PicturesTest, WithoutFontsTextsStillHaveAPlace) {
	Files::Write(folder / "fonts/fzcy.ttc", "no font");
	TextStyle style;
	EXPECT_GT(MeasureWidth("国a🔥", style), 24);
	EXPECT_TRUE(Said("fzcy.ttc")) << said;
}

TEST_F(PicturesTest, ListsDescribePicturesInWords) {
	Write("index", "1 0 0 0 0 0 0 0 0 Base/Red\n1 0 0 0 0 0 0 0 0 Set/7\n");
	Files::MakeFolder(folder / "pictures/Base");
	Files::MakeFolder(folder / "pictures/Set");
	Write("Base/Red.picture", PackedPicture::Pack(Bitmap(8, 8, {255, 0, 0, 255})));
	Write("Set/7.picture", PackedPicture::Pack(Bitmap(3, 3, {0, 0, 255, 255})));
	Write("list.txt", "# a comment\n"
	                  "[Set] 20x20 = Base/Red flat #0000ff + * 50%\n"
	                  "1..9   Base/Red\n"
	                  "3      Base/Red 25%\n"
	                  "Up_*   Base/Red 0,25\n"
	                  "bad    Base/Red enormous\n"
	                  "alone\n"
	                  "5..2   Base/Red\n"
	                  "[Set] wide\n"
	                  "loop   Set/loop\n");
	constexpr Pixel Red{255, 0, 0, 255}, Blue{0, 0, 255, 255};
	// At 50% the red covers (12, 12) but not (5, 5). Set/3 has a line of its own with 25%, which
	// leaves (12, 12) blue although 3 is also in the range 1..9. The shift by 25 moves the red up,
	// off (20, 12).
	struct {
		const char *name;
		int x, y;
		Pixel pixel;
	} cases[] = {{"Set/1", 20, 20, Red},        {"Set/1", 12, 12, Red}, {"Set/1", 5, 5, Blue},
	             {"Set/3", 12, 12, Blue},       {"Set/3", 20, 20, Red}, {"Set/Up_high", 20, 28, Red},
	             {"Set/Up_high", 20, 12, Blue}, {"Set/7", 1, 1, Blue}};
	for (auto &[name, x, y, pixel] : cases)
		EXPECT_EQ(Pictures::Get(name)->texture->Get(x, y), pixel) << name << " " << x;
	EXPECT_EQ(Pictures::Find("Set/1")->Size(), (Vec2{20, 20}));
	EXPECT_EQ(Pictures::Find("Set/7")->Size(), (Vec2{3, 3})) << "a picture file wins";
	// In turn: beyond the range, a leading zero, a slash that the star does not match, a line with
	// an error, and a folder without a head.
	for (const char *none : {"Set/10", "Set/01", "Set/Up_a/b", "Set/bad", "Other/1"})
		EXPECT_EQ(Pictures::Find(none), nullptr) << none;
	// FindOwn leaves out what is found only through a range or a pattern.
	for (auto [name, isOwn] : {std::pair{"Set/3", true}, {"Set/7", true}, {"Set/1", false}, {"Set/Up_high", false}})
		EXPECT_EQ(Pictures::FindOwn(name), isOwn ? Pictures::Find(name) : nullptr) << name;
	for (const char *error : {"line 6: \"enormous\"", "line 7", "line 8", "line 9"})
		EXPECT_TRUE(Said(error)) << error << "\n" << said;
	EXPECT_GT(Pictures::Get("Set/loop")->texture->Get(20, 20).a, 0);
	EXPECT_TRUE(Said("contains itself")) << said;
}

TEST(PackedPictureTest, ComesBackAsItWasOrNotAtAll) {
	Bitmap picture(64, 48, {10, 20, 30, 255});
	// The alpha runs from 1 to 255 and is never 0, because packing changes the colour of clear
	// pixels and the comparison below would fail.
	for (int i = 0; i < 900; i++)
		picture.pixels[size_t(i) * 3] = {uint8_t(i), uint8_t(i / 7), 99, uint8_t(1 + i % 255)};
	std::string bytes = PackedPicture::Pack(picture);
	auto unpacked = PackedPicture::Unpack(bytes);
	ASSERT_TRUE(unpacked);
	EXPECT_EQ(unpacked->width, 64);
	EXPECT_EQ(unpacked->pixels, picture.pixels);
	for (size_t cut = 0; cut < bytes.size(); cut += 7)
		EXPECT_FALSE(PackedPicture::Unpack(std::string_view(bytes).substr(0, cut))) << cut;
	// The width is stored behind the first four bytes. 63 and 65 no longer agree with the pixels
	// that follow, and 1 << 30 would ask for a huge picture.
	for (int32_t width : {-64, 0, 63, 65, 1 << 30}) {
		std::string other = bytes;
		std::memcpy(&other[4], &width, sizeof width);
		EXPECT_FALSE(PackedPicture::Unpack(other)) << width;
	}
	EXPECT_EQ(PackedPicture::Pack({}), "");

	// Where it is clear it takes on its neighbours' colour, so that its edge stays bright when it is scaled.
	picture.At(5, 47) = {0, 0, 0, 0};
	// The loop above ended at pixel 2697, in row 42, so all neighbours of (5, 47) still have the
	// first colour.
	EXPECT_EQ(PackedPicture::Unpack(PackedPicture::Pack(picture))->At(5, 47), (Pixel{10, 20, 30, 0}));
}

TEST(BitmapTest, HalfOfAPictureHasTheColoursOfWhatIsSeen) {
	Bitmap picture(4, 2, {10, 20, 30, 255});
	picture.At(0, 0) = {12, 21, 255, 255};
	picture.At(2, 0) = {200, 200, 200, 0}; // clear: it adds no colour
	// On the left, red is (12 + 3 × 10) / 4 = 10.5, rounded to 11, and blue is (255 + 3 × 30) / 4,
	// about 86. On the right only three of four pixels are seen: the alpha is 191, and the colour
	// is that of these three.
	EXPECT_EQ(picture.Scaled(2, 1).pixels, (std::vector<Pixel>{{11, 20, 86, 255}, {10, 20, 30, 191}}));
}

/// What the game is shipped with: every line can be read, and every picture it names is there.
TEST(GamePictures, AreAllThere) {
	ResetGlobals();
	std::string said;
	ListenToReports([&](Severity, std::string_view text) { said += std::string(text) + "\n"; });
	auto all = Pictures::Folder("");
	EXPECT_GT(all.size(), 300u);
	// Wider pictures are looked up, but their pixels are not read here.
	for (const Sprite *sprite : all)
		if (sprite->texture->Width() <= 256) sprite->texture->Pixels();
	EXPECT_EQ(said, "");
	ResetGlobals();
}

/// Each is drawn once, so whoever reaches over the edge has lost a hat or a leaf wherever he is shown.
TEST(GamePictures, NoBeingOrThingIsCutOff) {
	ResetGlobals();
	constexpr int Touching = 5; // pixels of a round outline that just reaches the edge
	for (std::string_view folder : {"Creature", "Person", "ImagePref/UnitPicture", "ImagePref/item", "ImagePref/food",
	                                "ImagePref/drug", "ImagePref/equipment"})
		for (const Sprite *sprite : Pictures::Folder(folder)) {
			const Bitmap &picture = sprite->texture->Pixels();
			// Solid pixels along the first row, the last row, the first column and the last
			// column, in this order.
			int right = picture.width - 1, bottom = picture.height - 1, sides[4] = {};
			// Fainter pixels are taken for the soft rim of an outline and do not count.
			auto isSolid = [&](int x, int y) { return picture.At(x, y).a > 100; };
			for (int x = 0; x <= right; x++) sides[0] += isSolid(x, 0), sides[1] += isSolid(x, bottom);
			for (int y = 0; y <= bottom; y++) sides[2] += isSolid(0, y), sides[3] += isSolid(right, y);
			EXPECT_LE(*std::ranges::max_element(sides), Touching) << sprite->name;
		}
	ResetGlobals();
}

} // namespace
