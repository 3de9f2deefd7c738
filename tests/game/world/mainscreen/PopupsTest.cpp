/*
 * Opens three pop-up panels over a running game and checks what they show: the diary's season text
 * and countdown, the pause screen's picture for the chosen language, and the layout on two screen
 * shapes. Each test writes straight into the shared world or settings records, opens a panel
 * through the fixture, lets a moment of game time pass and reads the widgets. The records have to
 * be set before a panel opens or before the next pass of time, since the texts are read from the
 * screen and not from the records.
 */
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/weather/WeatherMoudle.h"
#include "tables/season.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

namespace {

class PopupsTest : public PlayingTest {
protected:
	void SetUp() override {
		PlayingTest::SetUp();
		Hero::CreateHero(0, 1, "Ann");
		PlayerData::GetHero()->nickName = "Ann";
		WeatherMoudle::InitSeason();
	}
	static WorldBaseInfo &World() { return *PlayerData::GetWorldInfo(); }
	// Closing first means that a panel left open by an earlier step is built anew from the present
	// records. Time passes after both calls so that each has taken effect before the caller reads
	// or taps.
	void Open(const char *panel) {
		LoadPanel::ClosePanel(panel);
		game.Pass(0.1);
		LoadPanel::AddPanel(panel);
		game.Pass(0.1);
	}
};

TEST_F(PopupsTest, TheDiaryTellsOfTheSeason) {
	ChangedRows seasons(CSV::season::ms_table, R"([
		{"id": 51, "season_name": "Spring", "start_season": 1, "season_rand_desc": ["{season}, year {season_times}."]},
		{"id": 54, "season_name": "Winter", "season_rand_desc": ["Snow."]}])");
	// The year is counted from zero in the record but from one in the text, so 1 reads as year 2.
	World().PassYear = 1;
	World().SeasonID = 51;
	Open("SurvivalDiaryPanel");
	EXPECT_EQ(Read("SurvivalDiaryPanel/DiaryDesc"), "Spring, year 2.");

	World().SeasonID = 54;
	World().SeasonStartTime = "1000000";
	World().SeasonContinueTime = 7;
	// The season ends at 1000000 + 7 days. Taking 2 days, 3 hours and 4 minutes off that end
	// leaves just this much on the countdown, which the pattern below looks for in that order,
	// with or without a leading zero.
	World().TheWorldTimeLong = 1000000 + 7 * 86400 - (2 * 86400 + 3 * 3600 + 4 * 60);
	Open("SurvivalDiaryPanel");
	EXPECT_EQ(Read("SurvivalDiaryPanel/DiaryDesc"), "Snow.");
	std::string hint = Read("SurvivalDiaryPanel/Top/NextSeasonHint");
	EXPECT_THAT(hint,
	            testing::AllOf(testing::HasSubstr("Spring"), testing::MatchesRegex(".*2[^0-9]+0?3[^0-9]+0?4[^0-9]+")));
	// This goes 248160 seconds past the season's end. The panel stays open, so its countdown has
	// to stop at zero by itself: the pattern allows the digit 0 but no other.
	World().TheWorldTimeLong += 5 * 86400;
	game.Pass(0.1);
	EXPECT_THAT(Read("SurvivalDiaryPanel/Top/NextSeasonHint"), testing::MatchesRegex("[^1-9]+"));
	Do("tap SurvivalDiaryPanel/Ret");
	EXPECT_FALSE(IsOpen("SurvivalDiaryPanel"));
}

TEST_F(PopupsTest, PausingSpeaksThePlayersLanguage) {
	// There are pictures for languages 0 to 2 only. With language 3 the comparison is false for
	// each of them, so none may be visible.
	for (int language = 0; language < 4; language++) {
		FileSaveData::Me->GSystem.language = language;
		Open("PausePanel");
		for (int hint = 0; hint < 3; hint++)
			EXPECT_EQ(Canvas::Node()->Child("PausePanel/ImageHint_" + std::to_string(hint))->Visible(),
			          hint == language);
		Do("tap PausePanel/Play");
		EXPECT_FALSE(IsOpen("PausePanel"));
	}
}

TEST_F(PopupsTest, LookRight) {
	struct {
		const char *name;
		int width, height, language;
	} const screens[] = {{"4x3", 1024, 768, 0}, {"21x9-en", 1680, 720, 2}};
	for (auto &screen : screens) {
		UseScreen(screen.width, screen.height, screen.language);
		for (const char *panel : {"SurvivalDiaryPanel", "FullMoonDescPanel", "PausePanel"}) {
			Open(panel);
			TakePicture(std::string(panel) + "-" + screen.name);
			EXPECT_THAT(Blemishes(Canvas::Node()->Child(panel)), IsEmpty()) << panel << " " << screen.name;
			LoadPanel::ClosePanel(panel);
		}
	}
}

} // namespace
