/*
 * Rubs pictures clean with a simulated finger and checks both what is left of the dirt and what
 * the player's record keeps of it. One eraser stores the way of the finger and repeats it when the
 * picture is opened again, the other lets only as much be rubbed away as the player has keys for.
 * A last test, which has nothing to do with rubbing, follows the reward animation until its panel
 * closes.
 */
#include "engine/draw/Pictures.h"
#include "engine/ui/Image.h"
#include "game/home/invasion/CleanTowerUIEraser.h"
#include "game/items/Backpack.h"
#include "game/items/rewards/RewardAnimation.h"
#include "game/save/PlayerData.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/places/butterflies/UIEraserTexture.h"
#include "tables/riddle_def.h"
#include "tests/engine/ui/Screen.h"
#include "tests/game/config/ChangedRows.h"

namespace {

class RubbingTest : public ScreenTest {
protected:
	// The image gets only a bare pointer to this, so the fixture holds it for as long as the test
	// runs. No pixel starts with an alpha of 0, so Clear begins at 0.
	std::shared_ptr<const Sprite> dirt = Pictures::Make(std::make_shared<Texture>(60, 40, Pixel{90, 70, 50, 200}));

	/// A picture of 60 × 40 units in the upper left corner, with the eraser on it.
	template<class Eraser> NodeRef Show() {
		NodeRef picture =
		    Open("<panel><image name='p' left='100' top='100' width='60' height='40'/></panel>")->Child("p");
		picture->Get<Image>()->sprite = dirt.get();
		picture->Add<Eraser>();
		Step();
		return picture;
	}
	// Counts the pixels rubbed away wholly, from 0 to 60 × 40 = 2400. Those that are merely
	// thinner don't count.
	static int Clear(NodeRef picture) {
		auto left = picture->Get<Image>()->material->Get<std::shared_ptr<Texture>>("_RendTex", nullptr);
		int clear = 0;
		for (int x = 0; x < 60; x++)
			for (int y = 0; y < 40; y++) clear += left->Get(x, y).a == 0;
		return clear;
	}
	static void Rub(Vec2 from, Vec2 to) {
		Drag(from, to, 6);
		Input::Release();
		Step();
	}
};

TEST_F(RubbingTest, WhatIsRubbedAwayStaysAway) {
	NodeRef picture = Show<CleanTowerUIEraser>();
	auto &record = *PlayerData::Me->explorationSchedule;
	Vec2 middle = Middle(picture);
	Tap(middle);
	EXPECT_EQ(Clear(picture), 0) << "a tap rubs nothing";
	// The picture reaches 30 units to each side of its middle, and this way ends 60 units from it.
	Rub(middle - Vec2{200, 0}, middle - Vec2{60, 0});
	EXPECT_EQ(Clear(picture), 0) << "nor does a finger that never was on the picture";

	Rub(middle - Vec2{20, 10}, middle + Vec2{20, -10});
	int clear = Clear(picture);
	EXPECT_GT(clear, 50 * 20 - 60);
	EXPECT_LT(clear, 60 * 20 + 1);
	// The record holds a percentage as text: 1200 clear pixels of 2400 would be "50".
	EXPECT_NEAR(std::stof(record.CleanTowerPara), clear * 100 / 2400.0, 0.01);
	size_t points = record.CleanTowerPoint.size();
	Rub(middle - Vec2{20, 10}, middle + Vec2{20, -10});
	EXPECT_EQ(record.CleanTowerPoint.size(), points) << "the same way adds nothing";

	// The new picture starts dirty, so equal counts mean that the stored points were rubbed again.
	picture->Parent()->Remove();
	Step();
	picture = Show<CleanTowerUIEraser>();
	EXPECT_EQ(Clear(picture), clear) << "opened again it looks the same";
	// Two crossing ways, which run past the right edge, finish the work. Then the share is set to
	// 100 and the points are dropped.
	Rub(middle - Vec2{29, 10}, middle + Vec2{35, -10});
	Rub(middle - Vec2{29, -10}, middle + Vec2{35, 10});
	EXPECT_TRUE(record.IsCleanTower);
	EXPECT_EQ(record.CleanTowerPara, "100");
	EXPECT_TRUE(record.CleanTowerPoint.empty());
}

TEST_F(RubbingTest, TheButterflyCostsKeys) {
	// Least and most are the same, so that a key is worth ten percent whatever is drawn between
	// them.
	ChangedRows rows(
	    CSV::riddle_def::ms_table,
	    R"([{"id": 1, "riddle_key_type": 1, "riddle_key_id": 5, "riddle_key_value_min": 10, "riddle_key_value_max": 10}])");
	NodeRef picture = Show<UIEraserTexture>();
	Vec2 middle = Middle(picture);
	Rub(middle - Vec2{20, 10}, middle + Vec2{20, -10});
	EXPECT_EQ(Clear(picture), 0) << "without a key";
	// Type and ID match the row above, else it would be no key for this riddle.
	auto key = std::make_shared<PropInfo>(PropInfo{.ID = 5, .Type = 1, .Num = 2});
	PlayerData::GetbackpackInfo()->PropList.push_back(key);
	Rub(middle - Vec2{20, 10}, middle + Vec2{20, -10});
	float share = float(Clear(picture)) / 2400;
	EXPECT_GE(share, 0.2f) << "two keys of ten percent each";
	EXPECT_LT(share, 0.4f);
	EXPECT_EQ(PlayerData::Me->explorationSchedule->MaxButterflyShowPara, "20");
}

TEST_F(RubbingTest, RewardsFlyOutAndThePanelCloses) {
	for (int drops : {0, 4}) {
		NodeRef panel = Layouts::Make("UIPanel/RewardAnimation", Canvas::Node());
		int ended = 0;
		// The damaged text must neither stop the others nor count as a reward: alone it lets the
		// animation end within 40 steps, as if there were nothing to show.
		std::vector<std::string> texts(size_t(drops), "掉落类型=1|掉落ID=10001|掉落数量=1");
		texts.push_back("damaged");
		AnimationEffect::RewardAnimation::Me->Init(texts, [&] { ended++; });
		Step(40);
		EXPECT_EQ(ended, drops == 0);
		if (drops == 4) {
			Step(60);
			EXPECT_NEAR(Distance(panel->At("DropList/0")->LocalPos(), Vec3(-200, 100, 1)), 0, 1e-3);
			// The fourth has the same x as the first and lies 100 lower, so it begins a second
			// row.
			EXPECT_NEAR(Distance(panel->At("DropList/3")->LocalPos(), Vec3(-200, 0, 1)), 0, 1e-3);
			Step(150);
		}
		EXPECT_EQ(ended, 1);
		EXPECT_FALSE(panel);
	}
}

} // namespace
