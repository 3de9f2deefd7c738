/*
 * Draws small pictures and looks at single pixels or counts those of one colour. The fixture opens
 * a headless video before each test and closes it afterwards; between the two, Draw runs a
 * function on a painter and returns the texture that it filled. Rows are counted from the bottom,
 * as the round fills show, whose upper right quarter holds the pixel (8, 7).
 */
#include "engine/draw/Painter.h"
#include "engine/draw/Video.h"

#include <gtest/gtest.h>

namespace {

constexpr Pixel Red{255, 0, 0, 255}, Blue{0, 0, 255, 255}, White{255, 255, 255, 255}, Clear;

struct PainterTest : testing::Test {
	void SetUp() override { ASSERT_TRUE(Video::Open({.headless = true})); }
	void TearDown() override { Video::Close(); }

	std::shared_ptr<Texture> Draw(Vec2 size, const std::function<void(Painter &)> &draw) {
		return Video::Picture(size, draw);
	}

	/// How many pixels of a picture have that colour.
	static int Count(const Texture &picture, Pixel pixel) {
		// Only exact matches count, so a blended pixel belongs to neither of two colours.
		return int(std::ranges::count(picture.Pixels().pixels, pixel));
	}
};

Sprite Plain(int width, int height, Pixel pixel) {
	Sprite sprite;
	sprite.texture = std::make_shared<Texture>(width, height, pixel);
	return sprite;
}

/// A blue square with a red corner of 2 × 2 pixels at each end, and borders as wide as these.
Sprite Framed() {
	Sprite sprite = Plain(6, 6, Blue);
	// Columns and rows 0, 1, 4 and 5 cross in 16 pixels, which leaves 20 of the 36 blue.
	for (int x : {0, 1, 4, 5})
		for (int y : {0, 1, 4, 5}) sprite.texture->Put(x, y, Red);
	sprite.border = {2, 2, 2, 2};
	return sprite;
}

TEST_F(PainterTest, AStretchedFrameKeepsItsCorners) {
	Sprite frame = Framed();
	auto picture = Draw({40, 20}, [&](Painter &painter) { painter.Picture(frame, {}, {0, 0, 40, 20}); });
	for (int x : {0, 1, 38, 39})
		for (int y : {0, 1, 18, 19}) EXPECT_EQ(picture->Get(x, y), Red) << x << "," << y;
	// The corners keep their 2 × 2 pixels however far the middle is stretched: 4 × 4 = 16.
	EXPECT_EQ(Count(*picture, Red), 16);
	EXPECT_EQ(Count(*picture, Blue), 40 * 20 - 16);
}

TEST_F(PainterTest, WhatLiesOutsideABoxIsDrawnAroundIt) {
	Sprite frame = Framed();
	frame.outside = {2, 2, 2, 2}; // so the box shows only the blue middle
	EXPECT_EQ(frame.Size(), (Vec2{2, 2}));
	// The blue middle fills the box from 5 to 14, and the frame of 2 pixels reaches out to 3 on
	// the low side. So (3, 3) is red and (2, 2) is untouched.
	auto picture = Draw({20, 20}, [&](Painter &painter) { painter.Picture(frame, {}, {5, 5, 10, 10}); });
	EXPECT_EQ(picture->Get(3, 3), Red);
	EXPECT_EQ(picture->Get(5, 5), Blue);
	EXPECT_EQ(picture->Get(2, 2), Clear);
}

TEST_F(PainterTest, PartsOfAPictureAreShown) {
	Sprite whole = Plain(10, 10, Red);
	using Way = Fill::Way;
	// Each case names two pixels on either side of the border of the fill. With 0.3 of ten rows
	// from origin 1, rows 7 to 9 are shown and row 6 is hidden. The last member of a round fill is
	// its direction: turning it round swaps the two pixels.
	struct {
		Fill fill;
		Vec2 shown, hidden;
	} cases[] = {
	    {{Way::Horizontal, 0.5f, 0}, {4, 5}, {5, 5}},    {{Way::Horizontal, 0.5f, 1}, {5, 5}, {4, 5}},
	    {{Way::Vertical, 0.3f, 0}, {5, 2}, {5, 3}},      {{Way::Vertical, 0.3f, 1}, {5, 7}, {5, 6}},
	    {{Way::Round, 0.25f, 2, true}, {8, 7}, {1, 7}}, // from the top clockwise
	    {{Way::Round, 0.25f, 2, false}, {1, 7}, {8, 7}},
	};
	for (auto &[fill, shown, hidden] : cases) {
		auto picture = Draw({10, 10}, [&](Painter &painter) { painter.Picture(whole, {}, {0, 0, 10, 10}, {}, fill); });
		EXPECT_EQ(picture->Get(int(shown.x), int(shown.y)), Red) << int(fill.way) << " from " << fill.origin;
		EXPECT_EQ(picture->Get(int(hidden.x), int(hidden.y)), Clear) << int(fill.way) << " from " << fill.origin;
	}
	auto overfull = Draw({20, 10}, [&](Painter &painter) {
		painter.Picture(whole, {}, {0, 0, 10, 10}, {}, {Way::Horizontal, 7, 0});
	});
	EXPECT_EQ(overfull->Get(9, 5), Red);
	EXPECT_EQ(overfull->Get(10, 5), Clear) << "more than all is all";
}

TEST_F(PainterTest, APartlyFilledFrameStaysWhole) {
	Sprite frame = Framed();
	// Half of 40 is 20, and the frame is laid out anew in this width instead of being cut there.
	// Its right end therefore covers columns 18 and 19, and 17 belongs to the middle.
	auto picture = Draw({40, 6}, [&](Painter &painter) {
		painter.Picture(frame, {}, {0, 0, 40, 6}, {}, {Fill::Way::Horizontal, 0.5f});
	});
	EXPECT_EQ(picture->Get(19, 0), Red);
	EXPECT_EQ(picture->Get(17, 0), Blue);
	EXPECT_EQ(picture->Get(20, 0), Clear);
}

TEST_F(PainterTest, AFrameTooShortForItsEndsIsCutOff) {
	Sprite frame = Framed();
	for (int fromRight : {0, 1}) {
		auto picture = Draw({40, 6}, [&](Painter &painter) {
			// A fortieth of 40 is one pixel, less than the 2 + 2 of both ends. What remains is the
			// outermost column of the end at which the fill begins.
			painter.Picture(frame, {}, {0, 0, 40, 6}, {}, {Fill::Way::Horizontal, 1 / 40.0f, fromRight});
		});
		int end = fromRight ? 39 : 0, beside = fromRight ? 38 : 1;
		EXPECT_EQ(picture->Get(end, 0), Red);
		EXPECT_EQ(picture->Get(end, 3), Blue);
		EXPECT_EQ(picture->Get(beside, 0), Clear);
	}
}

TEST_F(PainterTest, ClipsNest) {
	auto picture = Draw({20, 20}, [](Painter &painter) {
		painter.Clip({0, 0, 10, 10});
		// A clip is cut down to the one around it. Here 5 to 10 is left in both directions, which
		// makes the 25 red pixels.
		painter.Clip({5, 5, 10, 10});
		painter.Plain({}, {0, 0, 20, 20}, {1, 0, 0, 1});
		painter.Clip({15, 15, 5, 5}); // nothing is left of it
		painter.Plain({}, {0, 0, 20, 20}, {0, 0, 1, 1});
		// Each Clip needs its Unclip. The pixel at (19, 19) lies outside the first two clips, so
		// it turns blue only if all three are gone.
		painter.Unclip();
		painter.Unclip();
		painter.Unclip();
		painter.Plain({}, {19, 19, 1, 1}, {0, 0, 1, 1});
	});
	EXPECT_EQ(Count(*picture, Red), 25);
	EXPECT_EQ(picture->Get(5, 5), Red);
	EXPECT_EQ(Count(*picture, Blue), 1);
}

TEST_F(PainterTest, AMaskLimitsWhatIsDrawnBelowIt) {
	// Only the alpha of the mask counts: columns 0 to 4 are clear and hide what is drawn, 5 to 9
	// let it through. That gives 5 × 10 = 50 red pixels, and beyond the mask's box nothing is
	// drawn at all.
	Sprite mask = Plain(10, 10, White);
	for (int y = 0; y < 10; y++)
		for (int x = 0; x < 5; x++) mask.texture->Put(x, y, {255, 255, 255, 0});
	auto picture = Draw({20, 20}, [&](Painter &painter) {
		painter.Plain({}, {0, 0, 20, 20}, {0, 0, 1, 1});
		painter.Mask(mask, {}, {0, 0, 10, 10});
		painter.Plain({}, {0, 0, 20, 20}, {1, 0, 0, 1});
		painter.Unmask();
	});
	EXPECT_EQ(Count(*picture, Red), 50);
	EXPECT_EQ(picture->Get(5, 0), Red);
	EXPECT_EQ(picture->Get(4, 0), Blue);
}

TEST_F(PainterTest, LargePicturesAreTurnedAndMirrored) {
	Sprite halves = Plain(1024, 1024, Red);
	for (int x = 512; x < 1024; x++)
		for (int y = 0; y < 1024; y++) halves.texture->Put(x, y, Blue);
	// The box is centred on the origin, and the matrices move this centre to (50, 50). So the seam
	// between the halves runs through the middle of the picture, which shows only a small part of
	// the box.
	Rect box{-2000, -2000, 4000, 4000};
	struct {
		Matrix place;
		Pixel left, right;
	} cases[] = {{{.a = -1, .b = 0, .c = 0, .d = 1, .tx = 50, .ty = 50}, Blue, Red},
	             {{.a = 0.8f, .b = 0.6f, .c = -0.6f, .d = 0.8f, .tx = 50, .ty = 50}, Red, Blue}};
	for (const auto &one : cases) {
		auto picture = Draw({100, 100}, [&](Painter &painter) { painter.Picture(halves, one.place, box); });
		EXPECT_EQ(picture->Get(10, 50), one.left);
		EXPECT_EQ(picture->Get(90, 50), one.right);
		// A clear or blended pixel anywhere would be missing from this sum.
		EXPECT_EQ(Count(*picture, Red) + Count(*picture, Blue), 100 * 100) << "no gaps between its pieces";
	}
}

TEST_F(PainterTest, MaterialsChangeColours) {
	Sprite red = Plain(4, 4, Red);
	auto drawn = [&](Material material) {
		return Draw({4, 4},
		            [&](Painter &painter) {
			            painter.Picture(red, {}, {0, 0, 4, 4}, {}, {}, &material);
		            })
		    ->Get(1, 1);
	};
	// Red counts for 0.299 in the usual formula for brightness, and 0.299 × 255 is about 76.
	EXPECT_EQ(drawn({"Unlit/GrayShader"}), (Pixel{76, 76, 76, 255}));
	// Half of the effect lies midway between the red of 255 and the grey of 76, at about 166.
	EXPECT_NEAR(drawn({"Unlit/GrayShader", {{"_GrayPara", 0.5f}}}).r, 166, 2);
	// The colour takes the place of the picture's own, for red multiplied by blue would be black.
	EXPECT_EQ(drawn({"Unlit/Color", {{"_Color", Color{0, 0, 1, 1}}}}), Blue);
	EXPECT_EQ(drawn({"unknown"}), Red);
	EXPECT_EQ(drawn({"scratch", {{"_RendTex", std::make_shared<Texture>(4, 4, Blue)}}}), Blue);
	auto mask = std::make_shared<Texture>(4, 4, Clear);
	mask->Put(1, 1, White);
	EXPECT_EQ(drawn({"mask shader", {{"_Mask", mask}}}), Red);
	// An offset of 0.25 is one of the four pixels, so (1, 1) now meets a clear pixel of the mask.
	EXPECT_EQ(drawn({"mask shader", {{"_Mask", mask}}, {{"_Mask", {0.25f, 0}}}}), Clear);
}

TEST_F(PainterTest, ChangedPixelsReachTheNextPicture) {
	Sprite sprite = Plain(4, 4, Red);
	auto draw = [&](Painter &painter) { painter.Picture(sprite, {}, {0, 0, 4, 4}); };
	EXPECT_EQ(Count(*Draw({4, 4}, draw), Red), 16);
	sprite.texture->Put(0, 0, Blue);
	// This one lies outside the texture and has to be ignored.
	sprite.texture->Put(9, 9, Blue);
	auto picture = Draw({4, 4}, draw);
	EXPECT_EQ(picture->Get(0, 0), Blue);
	EXPECT_EQ(Count(*picture, Red), 15);
	// The picture of a renderer that is gone is made again for the next one.
	ASSERT_TRUE(Video::Open({.headless = true}));
	EXPECT_EQ(Draw({4, 4}, draw)->Get(0, 0), Blue);
}

TEST_F(PainterTest, TextsAreDrawnInTheColoursOfTheirTags) {
	TextStyle style;
	style.size = 20;
	style.color = {0, 0, 0, 1};
	Rect box{0, 0, 60, 30};
	auto inkOf = [&](std::string_view text, auto &&test) {
		auto picture = Draw({60, 30}, [&](Painter &painter) {
			painter.Plain({}, box, {1, 1, 1, 1});
			painter.Text(LayOut(text, style, {box.w, box.h}), {}, box, {}, style);
		});
		return std::ranges::count_if(picture->Pixels().pixels, test);
	};
	auto reddish = [](Pixel p) { return p.r > 200 && p.g < 100; };
	EXPECT_GT(inkOf("国<color=#FF0000>国</color>", reddish), 20);
	EXPECT_EQ(inkOf("国国", reddish), 0);
	EXPECT_EQ(inkOf("<color=#FFFFFF00>国国</color>", [](Pixel p) { return p != White; }), 0);
	EXPECT_GT(inkOf("🔥", reddish), 20) << "an emoji brings its own colours";
}

} // namespace
