/*
 * Plays the way from the title into a new game: a role is chosen, the story is paged through, the
 * first save is written and the tutorial begins; the title's settings are tried as well. Commands
 * go through Do as a player's taps would, game.Pass moves time on, and the results are read from
 * the panel objects and from FileSaveData. Tests of what is kept call Restart first, so that they
 * see values loaded again and not those still in memory.
 */
#include "engine/base/Texts.h"
#include "engine/sound/Sound.h"
#include "game/app/media/AudioPanel.h"
#include "game/login/SystemPanel.h"
#include "game/login/title/SelectPeoplePanel.h"
#include "game/login/title/StoryPanel.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "tables/game_start_story.h"
#include "tables/role_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

#include <regex>

namespace {

class NewGameTest : public PlayingTest {
protected:
	static GameSystem &System() { return FileSaveData::Me->GSystem; }
	// The panel must be open already, as the result of the lookup is used unchecked.
	template<class P> static Ref<P> Get(const char *panel) { return LoadPanel::GetPanelTrans(panel)->Get<P>(); }
};

} // namespace

TEST_F(NewGameTest, RolesAreOfferedOneByOne) {
	// Row 1 has no initial_role and is not offered. Role 3 is for sale and starts locked, role 5
	// is open, so the list runs 3, 5.
	OnlyRows roles(CSV::role_def::ms_table, R"([{"id": 1}, {"id": 3, "initial_role": 1, "initial_role_pay_id": 1100,
		"role_name": "Una"}, {"id": 5, "initial_role": 1, "initial_role_is_open": 1, "hp": 100}])");
	// A leftover of an earlier game, which the new hero must not inherit: it has to be 0 at the
	// end.
	PlayerData::GetHero()->Gold = 77;
	LoadPanel::AddPanel("SelectPeoplePanel");
	game.Pass(0.1);
	auto panel = Get<SelectPeoplePanel>("SelectPeoplePanel");
	// Three digits, a hyphen and one to four digits, neither part beginning with 0: 100-1 fits,
	// 099-1 and 100-01 do not.
	EXPECT_TRUE(std::regex_match(panel->DigitalName, std::regex("[1-9]\\d\\d-[1-9]\\d{0,3}"))) << panel->DigitalName;

	Do("gone SelectPeoplePanel/Left");
	Do("tap SelectPeoplePanel/True");
	EXPECT_TRUE(IsOpen("SelectPeoplePanel")) << "the first one is locked";
	Do("tap SelectPeoplePanel/UnitList/Viewport/Content/3/Button");
	Do("see SelectPeoplePanel/ConfirmedUI/Text Una");
	Do("tap SelectPeoplePanel/ConfirmedUI/False");
	// Owning the role is enough to unlock it, but the list shows that only once it is built again.
	// The selection must stay on 3 meanwhile.
	FileSaveData::Me->GProperty.RoleList = {3};
	panel->InitUnitList();
	game.Pass(0.1);
	Do("gone SelectPeoplePanel/UnitList/Viewport/Content/3/Lock");
	EXPECT_EQ(panel->ClickUnitID, 3);

	Do("tap SelectPeoplePanel/Right");
	Do("wait 1");
	Do("gone SelectPeoplePanel/Right");
	Do("see SelectPeoplePanel/Left");
	// Read right before the tap that confirms, so that the hero is compared with the name on show
	// at that moment.
	std::string name = panel->DigitalName;
	Do("tap SelectPeoplePanel/True");
	EXPECT_EQ(PlayerData::GetHero()->ID, 5);
	EXPECT_EQ(PlayerData::GetHero()->Name, name);
	EXPECT_EQ(PlayerData::GetHero()->Gold, 0) << "of the game before";
	EXPECT_TRUE(IsOpen("StoryPanel"));
}

TEST_F(NewGameTest, TheStoryIsWrittenLetterByLetter) {
	ChangedRows pages(CSV::game_start_story::ms_table,
	                  R"([{"id": 1, "desc": "a  b||c"}, {"id": 2, "desc": "大家说绕过去"}, {"id": 3, "desc": "x|"}])");
	LoadPanel::AddPanel("StoryPanel");
	auto story = Get<StoryPanel>("StoryPanel");
	std::vector<std::string> steps;
	// One second of frames. A text is noted only when it differs from the last one, and the empty
	// start is left out, so the speed of writing does not matter.
	for (int frame = 0; frame < 60; frame++) {
		if (steps.empty() ? !story->StoryDesc.empty() : story->StoryDesc != steps.back())
			steps.push_back(story->StoryDesc);
		game.Pass(1 / 60.0);
	}
	// Blanks and breaks are no steps of their own but come with the next letter. Each blank turns
	// into a no-break space, and the run "||" into two line breaks within one size tag.
	EXPECT_THAT(steps, testing::ElementsAre("a", "a\u00A0\u00A0b", "a\u00A0\u00A0b<size=10>\n\n</size>c"));
	Do("gone StoryPanel/Pass");

	Do("tap StoryPanel/Next");
	// Next is hidden while a page is being written; a tap on the background completes the page and
	// brings it back.
	Do("gone StoryPanel/Next");
	Do("tap StoryPanel/BG");
	EXPECT_EQ(story->StoryDesc, "大家说绕过去");
	Do("tap StoryPanel/Next");
	Do("tap StoryPanel/BG");
	EXPECT_EQ(story->StoryDesc, "x<size=10>\n</size>");

	// Set before the page is turned, as Pass is looked for on the page after it.
	System().IsCanPassStory = true;
	Do("tap StoryPanel/Next");
	Do("see StoryPanel/Pass");
	Do("tap StoryPanel/Next"); // also while it is being written
	// Four taps on Next, counted from page 1.
	EXPECT_EQ(story->PageID, 5);
}

/// The slot has a save as soon as it is taken, so that a crash leaves nothing half made.
TEST_F(NewGameTest, ANewGameIsSavedAtOnce) {
	LoadPanel::AddPanel("SelectPeoplePanel");
	game.Pass(0.1);
	Do("tap SelectPeoplePanel/True");
	// Each page takes two taps: the first completes its text, the second turns it. After the sixth
	// the story counts as seen and may be skipped from then on.
	for (int page = 1; page <= 6; page++) {
		Do("tap StoryPanel/BG");
		Do("tap StoryPanel/Next");
	}
	EXPECT_TRUE(System().IsCanPassStory);
	EXPECT_TRUE(FileSaveData::Me->FileList[0].starts_with("Keldmoor-0,2026-03-02 ")) << FileSaveData::Me->FileList[0];
	game.Pass(0.5);
	game.Restart();
	EXPECT_TRUE(FileSaveData::Me->IsUsed(0));
	EXPECT_TRUE(FileSaveData::IsComplete(FileSaveData::Me->FolderOf(0)));
}

/// The story has no way out but to its end, and the tutorial allows neither the map's nor the settings.
TEST_F(NewGameTest, CanBeLeftWithTheBackKeyFromItsFirstPageOn) {
	LoadPanel::AddPanel("SelectPeoplePanel");
	game.Pass(0.1);
	Do("tap SelectPeoplePanel/True");
	Do("tap StoryPanel/BG");
	Do("back");
	Do("tap QuitPanel/False");
	// Taps both in turn, since Next is there only when a page is complete.
	Do("until SceneMapPanel 60 tapping StoryPanel/Next StoryPanel/BG");
	Do("wait 2");
	Do("see GuidePanel");
	Do("back");
	Do("tap QuitPanel/False");
}

TEST_F(NewGameTest, SettingsHoldAtOnceAndAreKept) {
	LoadPanel::AddPanel("StartUIPanel");
	game.Pass(0.1);
	Do("tap StartUIPanel/AgreementUI/True");
	Do("tap StartUIPanel/StartUI/FunctionBtn/System");
	NodeRef buttons = LoadPanel::GetPanelTrans("SystemPanel")->At("Game");
	std::string shown;
	// The string fixes order and places together: two columns at -150 and 150, rows 76 apart (101,
	// 25, -51). A hidden button must leave no gap.
	for (const NodeRef &button : buttons->Children())
		if (button->Shown()) shown += Format("{0} {1} {2}, ", button->name, button->LocalPos().x, button->LocalPos().y);
	EXPECT_EQ(shown, "Achievement -150 101, Privacy 150 101, Agreement -150 25, Quit 150 25, Mail -150 -51, ");

	Do("tap SystemPanel/Tips/2");
	auto settings = Get<SystemPanel>("SystemPanel");
	// The label is rounded to 33%, while the setting keeps 0.333, as is checked after the restart.
	settings->MusicVolumeChange(0.333f);
	Do("is SystemPanel/Music/1/Num 33%");
	auto music = AudioPanel::Me->node->Find<Sound>("BG");
	// The first tap silences the music and the second starts it again, so it must be playing
	// beforehand.
	for (bool plays : {false, true}) {
		Do("tap SystemPanel/Music/1/Button");
		EXPECT_EQ(music->Playing(), plays);
	}
	EXPECT_EQ(music->clip->path, "Sound/BG/OldBG");
	Do("tap SystemPanel/Music/2/Button");
	// The title behind the panel has to change its words at once. English comes last and is
	// therefore the language expected after the restart.
	for (auto [language, name, start] : {std::tuple{"1", "繁體中文", "上島"}, {"2", "English", "Go ashore"}}) {
		Do("tap SystemPanel/Music/Language");
		Do(std::string("tap SystemPanel/Music/LanguageList/Viewport/Content/") + language);
		Do(std::string("see SystemPanel/Music/Language ") + name);
		EXPECT_EQ(Read("StartUIPanel/StartUI/Start/Text"), start);
	}
	Do("tap SystemPanel/Ret");
	game.Restart();
	EXPECT_EQ(System().MusicVolume, "0.333");
	EXPECT_FALSE(System().IsOpenSound);
	EXPECT_EQ(System().language, 2);
}
