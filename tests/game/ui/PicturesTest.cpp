/*
 * Tests components that change a picture or its node, each on a small layout written into the
 * test. After every change Step lets the components act, and the test then reads the sprite,
 * place, scale, colour or material that results. Most expected values can be worked out from the
 * sizes given in the layout.
 */
#include "engine/draw/Pictures.h"
#include "engine/ui/Image.h"
#include "game/modes/exploration/MapController.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/UINightLight.h"
#include "game/ui/pictures/FrameAnimation.h"
#include "game/ui/pictures/ImageDrag.h"
#include "game/ui/pictures/ImageSplitter.h"
#include "tests/engine/ui/Screen.h"

namespace {

class PictureEffectsTest : public ScreenTest {};

// Three pictures named 0, 1 and 2, and 10, 11 and 12 wide, so that name or width tells which is
// shown. The sprites are bare pointers, and owned keeps what they point to alive.
struct Played {
	std::string told;
	std::vector<std::shared_ptr<const Sprite>> owned;
	std::vector<const Sprite *> sprites;
	Played() {
		for (int i = 0; i < 3; i++) {
			owned.push_back(Pictures::Make(std::make_shared<Texture>(10 + i, 10), std::to_string(i)));
			sprites.push_back(owned.back().get());
		}
	}
};

TEST_F(PictureEffectsTest, AFrameAnimationPlaysAndTells) {
	NodeRef node = Open("<panel><image name='a'><FrameAnimation/></image></panel>")->Child("a");
	auto player = node->Get<FrameAnimation>();
	auto image = node->Get<Image>();
	Played played;
	std::string seen;
	int stops = 0;
	// Notes a picture only when it differs from the last one noted, so one that stays for several
	// steps is counted once.
	auto run = [&](int frames) {
		seen.clear();
		for (int i = 0; i < frames; i++) {
			Step();
			std::string name = image->sprite ? image->sprite->name : "-";
			if (seen.empty() || seen.back() != name[0]) seen += name;
		}
		return seen;
	};
	// Stopping again from inside the handler must not tell of another stop, or stops would go
	// beyond 1.
	player->RegisterEvent(FrameAnimation::Stopped, [&] {
		stops++;
		player->Stop(); // harmless
	});
	player->RegisterEvent(2, [&] { played.told += image->sprite->name; });
	// The same event is registered a second time. Since told ends as "1", this handler is not
	// called, and the first is called once although the pictures go round twice.
	player->RegisterEvent(2, [&] { played.told += "never"; });
	player->Play(played.sprites, 2, 60);
	EXPECT_EQ(run(12), "012012");
	EXPECT_EQ(played.told, "1") << "told once the picture before it has been shown";
	EXPECT_EQ(stops, 1);
	EXPECT_EQ(node->Size().x, 12) << "as large as the picture";

	player->Play(-1);
	// Nine pictures are three rounds of three, more than the two that were asked for above.
	EXPECT_EQ(run(12).size(), 9u);
	player->RegisterEvent(FrameAnimation::Stopped, [&] { stops++; });
	played.sprites[1] = nullptr;
	player->Play(played.sprites, 1, 60);
	run(8);
	EXPECT_EQ(stops, 2) << "neither a missing picture nor an earlier loop keeps it from ending";
}

TEST_F(PictureEffectsTest, FingersDragAndZoom) {
	NodeRef panel = Open(
	    R"(<panel><node name="map" width="400" height="400"><image name="a" width="400" height="400"><ImageDrag/><ImageZoom/></image></node></panel>)");
	NodeRef map = panel->Child("map"), picture = map->Child("a");
	// The finger takes the picture 50 beside its middle, so a picture that jumped to centre itself
	// under the finger would be noticed.
	Vec2 middle = Middle(picture), hold = middle + Vec2{50, 0};
	Drag(hold, hold + Vec2{30, 40});
	// The picture stays where it is as long as m_isDrag is not set.
	EXPECT_EQ(Middle(picture), middle);
	Input::Release();
	Step();
	picture->Get<ImageDrag>()->m_isDrag = true;
	Drag(hold, hold + Vec2{30, 40});
	Input::Release();
	Step();
	EXPECT_NEAR(Distance(Middle(picture), middle + Vec2{30, 40}), 0, 0.1) << "the finger keeps the point it took";
	picture->Get<ImageDrag>()->m_isDrag = false;

	// Two fingers start at "from" on either side of the middle and move to "to" by way of the
	// point halfway. Both are placed before each step, so the component sees them move together.
	auto spread = [&](float from, float to) {
		for (float reach : {from, (from + to) / 2, to}) {
			for (int finger : {0, 1}) {
				Vec2 place = middle + Vec2{finger ? reach : -reach, 0};
				if (reach == from)
					Input::Press(place, finger);
				else
					Input::Move(place, finger);
			}
			Step();
		}
		Input::Release(0);
		Input::Release(1);
		Step();
	};
	spread(50, 100);
	EXPECT_NEAR(map->scale.x, 2, 0.01);
	spread(50, 100);
	// Each spread widens the gap from 100 to 200 and adds 1 to the scale: 1, 2, 3. Were the scale
	// multiplied, it would be 4 here.
	EXPECT_NEAR(map->scale.y, 3, 0.01) << "a new grip does not jump";
	spread(300, 50);
	// Closing from 600 to 100 would take away far more than there is, but the scale stops at 1.
	EXPECT_EQ(map->scale.x, 1);
}

TEST_F(PictureEffectsTest, AMosaicShowsMeanColours) {
	auto texture = std::make_shared<Texture>(9, 6, Pixel{0, 0, 0, 255});
	// A grid of 2 on 9 by 6 pixels makes cells of 4 by 3, and the ninth column is left over. Four
	// white pixels of twelve give a mean of one third.
	for (int x = 0; x < 4; x++) texture->Put(x, 0, {255, 255, 255, 255}); // lower left cell: 4 of 12 pixels
	auto sprite = Pictures::Make(texture);
	NodeRef node = Open("<panel><node name='m'><image name='Item' hidden='true'/></node></panel>")->Child("m");
	auto splitter = node->Add<ImageSplitter>();
	splitter->texture = sprite.get();
	splitter->gridSize = 2;
	Step();
	// The hidden Item stays as child 0, followed by the four cells.
	ASSERT_EQ(node->Count(), 5);
	EXPECT_NEAR(node->Child(1)->Get<Image>()->color.r, 4 / 12.0, 1e-3);
	EXPECT_EQ(node->Child(4)->Get<Image>()->color, Color(0, 0, 0, 1));
	EXPECT_EQ(node->Child(1)->Size(), Vec2(4, 3));
	// The middle of the grid lies one cell in from its corner. The first cell therefore sits at
	// half a cell, 2 and 1 in whole numbers, less a whole one, 4 and 3: at (-2, -2).
	EXPECT_EQ(node->Child(1)->LocalPos(), Vec3(2 - 4, 1 - 3));
	EXPECT_EQ(node->Child(2)->LocalPos(), Vec3(2 - 4, 1 - 3 + 3)) << "column by column, from below";
}

TEST_F(PictureEffectsTest, TheNightFollowsTheHero) {
	NodeRef map = Open("<panel><node name='Map' width='500' height='400'><node name='Night'><image "
	                   "name='Light'><UINightLight Alpha='0.3'/></image></node></node></panel>")
	                  ->Child("Map");
	map->Add<NewMap_2::MapController>();
	NodeRef hero = map->AddChild("Hero");
	hero->Add<NewMap_2::RoleController>()->Enable(false); // he only stands there
	hero->SetLocalPos({50, -100});
	Step();
	auto material = map->Find<Image>("Night/Light")->material;
	// The mask moves against the hero, as a share of the map's size: -50 / 500 is -0.1 and 100 /
	// 400 is 0.25.
	EXPECT_EQ(material->offsets["_Mask"], Vec2(-0.1f, 0.25f));
	EXPECT_EQ(material->Get("_Cutoff", 0.0f), 0.3f);
}

} // namespace
