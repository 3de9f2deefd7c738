#include "engine/draw/Pictures.h"
#include "engine/draw/Video.h"

#include <gtest/gtest.h>

namespace {

constexpr Pixel Red{255, 0, 0, 255}, Blue{0, 0, 255, 255};

struct PainterTest : testing::Test {
	void SetUp() override { ASSERT_TRUE(Video::Open({.headless = true})); }
	void TearDown() override { Video::Close(); }

	std::shared_ptr<Texture> Draw(Vec2 size, const std::function<void(Painter &)> &draw) { return Video::Picture(size, draw); }
};

/// A blue square with a red corner of 2 × 2 pixels at each end, and borders as wide as these.
Sprite Framed() {
	auto texture = std::make_shared<Texture>(6, 6, Blue);
	for (int x : {0, 1, 4, 5})
		for (int y : {0, 1, 4, 5}) texture->Put(x, y, Red);
	Sprite sprite;
	sprite.texture = texture;
	sprite.border = {2, 2, 2, 2};
	return sprite;
}

TEST_F(PainterTest, AStretchedFrameKeepsItsCorners) {
	Sprite frame = Framed();
	auto picture = Draw({40, 20}, [&](Painter &painter) { painter.Picture(frame, {}, {0, 0, 40, 20}); });
	for (int x : {0, 1, 38, 39})
		for (int y : {0, 1, 18, 19}) EXPECT_EQ(picture->Get(x, y), Red) << x << "," << y;
	EXPECT_EQ(picture->Get(3, 0), Blue);
	EXPECT_EQ(picture->Get(0, 3), Blue);
	EXPECT_EQ(picture->Get(20, 10), Blue);
}

} // namespace
