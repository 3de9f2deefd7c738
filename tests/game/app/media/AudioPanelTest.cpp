/*
 * Checks what AudioPanel plays on its channels, which are nodes below it with one Sound each. The
 * tests trigger sounds directly, through panels that open and close, or through the weather,
 * season and map in the player's data, and then ask Heard for the clip's path. Settings and speed
 * are changed on the way to see which channels follow. The last two tests hold the game's own
 * tables against the sounds they name.
 */
#include "game/app/media/AudioPanel.h"

#include "engine/sound/Sound.h"
#include "game/app/media/LoadMusic.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/mainscreen/MainPanel.h"
#include "tables/instance_def.h"
#include "tables/survive_instance_def.h"
#include "tables/voice_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

namespace {

class AudioPanelTest : public testing::Test {
protected:
	Game game;
	AudioPanel &audio = *AudioPanel::Me->node->Get<AudioPanel>();
	GameSystem &settings = FileSaveData::Me->GSystem;

	void SetUp() override { audio.SetGSystem(); }
	// Channels are found by the name of their node, so a renamed node breaks these tests.
	Ref<Sound> On(std::string_view channel) { return audio.node->Find<Sound>(channel); }
	/// What a channel plays, "" while it is silent.
	std::string Heard(std::string_view channel) { return On(channel)->Playing() ? On(channel)->clip->path : ""; }
};

TEST_F(AudioPanelTest, EventMusicLetsTheBackgroundRest) {
	audio.SetBGAudio("BG");
	// Background and event music take turns: starting one silences the other.
	audio.SetEventBGAudio("Fight");
	EXPECT_EQ(Heard("BG"), "");
	EXPECT_EQ(Heard("EventBG"), "Sound/BG/Fight");
	audio.SetEventBGAudio("Collect");
	EXPECT_EQ(Heard("EventBG"), "Sound/BG/Collect");
	audio.SetBGAudio("BG");
	EXPECT_EQ(Heard("BG"), "Sound/BG/BG");
	EXPECT_EQ(Heard("EventBG"), "");

	// Asked for what already plays, it touches nothing.
	On("EventBG")->Play();
	// Both channels play now. A call that really changed the music would silence EventBG, as it
	// did above.
	audio.SetBGAudio("BG");
	EXPECT_EQ(Heard("EventBG"), "Sound/BG/Collect");
	// Stops the background only; event music has to be ended in another way.
	audio.StopAudioMusic();
	EXPECT_EQ(Heard("BG"), "");
	EXPECT_EQ(Heard("EventBG"), "Sound/BG/Collect");
}

/// The line-up closes when its fight has begun.
TEST_F(AudioPanelTest, AFightKeepsItsMusicAndTheMenusLeaveNoneBehind) {
	LoadPanel::ClearPanel(); // the title's
	Open<MainPanel>();
	audio.SetBGAudio("BG");
	for (const char *panel : {"IslandsPlunderSquarePanel", "NewFightPanel"}) LoadPanel::AddPanel(panel);
	audio.PlayMovAudio(); // a unit is being dragged
	// Nobody has stopped the dragging sound, so closing the line-up must do it, without touching
	// the music of the fight that is still open.
	LoadPanel::ClosePanel("IslandsPlunderSquarePanel");
	EXPECT_EQ(Heard("Move"), "");
	EXPECT_EQ(Heard("EventBG"), "Sound/BG/Fight");
	// The background music comes back by itself once the fight is closed.
	LoadPanel::ClosePanel("NewFightPanel");
	EXPECT_EQ(Heard("BG"), "Sound/BG/BG");

	LoadPanel::AddPanel("SmallHintPanel");
	// Another panel lies over the main one, so the menu music starts. It lasts until that panel
	// closes, even across a fight in between.
	audio.SetMenuAudio();
	EXPECT_EQ(Heard("BG"), "Sound/BG/OldBG");
	LoadPanel::AddPanel("NewFightPanel");
	audio.SetEventSoundSpeed(3);
	LoadPanel::ClosePanel("NewFightPanel");
	EXPECT_EQ(Heard("BG"), "Sound/BG/OldBG");
	// The threefold speed ended with the fight.
	EXPECT_EQ(On("Pet")->pitch, 1);
	LoadPanel::ClosePanel("SmallHintPanel");
	EXPECT_EQ(Heard("BG"), "Sound/BG/BG");
	// With no menu open any more the call leaves the ordinary background music on.
	audio.SetMenuAudio();
	EXPECT_EQ(Heard("BG"), "Sound/BG/BG");
}

TEST_F(AudioPanelTest, ASoundIsNotStartedAgainWhileItPlays) {
	audio.SetMonsterAtt("1");
	double length = On("Monster")->clip->seconds;
	// The second call comes at 0.7 of the length and the check at 1.1. Had the call started the
	// sound again, it would play until 1.7 and still be heard.
	Game::Pass(length * 0.7);
	audio.SetMonsterAtt("1");
	Game::Pass(length * 0.4);
	EXPECT_EQ(Heard("Monster"), "");
	audio.SetMonsterAtt("1");
	EXPECT_EQ(Heard("Monster"), "Sound/Monster/Att/1");
	// A different sound on the same channel cuts in at once.
	audio.SetMonsterInjure("1");
	EXPECT_EQ(Heard("Monster"), "Sound/Monster/Injure/1");
	// An unknown name silences the channel instead of letting the old sound go on.
	audio.SetMonsterInjure("no such beast");
	EXPECT_EQ(Heard("Monster"), "");
}

TEST_F(AudioPanelTest, FightSoundsFollowTheSpeedOfTheFight) {
	audio.SetEventSoundSpeed(2);
	audio.SetPetAtt("2");
	audio.SetOtherSound("Knock");
	// At double speed the clip is over after half its length, so 0.6 lies behind its end. Channels
	// outside the fight keep pitch 1.
	Game::Pass(On("Pet")->clip->seconds * 0.6);
	EXPECT_EQ(Heard("Pet"), "");
	EXPECT_EQ(On("OtherSound")->pitch, 1);
}

TEST_F(AudioPanelTest, SwitchesAndVolumesOfTheSettingsHold) {
	audio.PlayClockSound();
	// The switches keep new sounds from starting. The clock was started before and runs until it
	// is stopped.
	settings.IsOpenSound = settings.IsOpenMusic = false;
	audio.SetBGAudio("Fight");
	audio.SetOtherSound("type");
	audio.SetClickBtnAudio();
	EXPECT_EQ(Heard("BG") + Heard("OtherSound") + Heard("ClickBtn"), "");
	Game::Pass(3);
	EXPECT_EQ(Heard("Clock"), "Sound/UI/Clock"); // what plays goes on
	audio.StopClockSound();
	EXPECT_EQ(Heard("Clock"), "");

	settings.MusicVolume = "0.25", settings.SoundVolume = "1";
	audio.SetVolume();
	// Texts that are no numbers leave the last volumes standing.
	settings.MusicVolume = "loud", settings.SoundVolume = "";
	audio.SetVolume();
	EXPECT_EQ(On("BG")->volume, 0.25f);
	// The weather follows the music volume, not the sound volume.
	EXPECT_EQ(On("Weather")->volume, 0.25f);
	EXPECT_EQ(On("Move")->volume, 1);
}

TEST_F(AudioPanelTest, SkillsSoundByTheirEffect) {
	struct {
		int effect;
		const char *name;
	} cases[] = {{0, "skill"},          {10201, "cure"},      {10300, "revival"},    {10401, "protect"},
	             {10700, "suck_blood"}, {10802, "breakdown"}, {20200, "lose_blood"}, {20401, "confuse"},
	             {10202, ""},           {10402, ""},          {10799, ""},           {20202, ""}};
	// Effects close to each other can differ: 10201 sounds as a cure while 10202 has no sound,
	// which must give null and not the general "skill" of effect 0.
	for (auto [effect, name] : cases) {
		const Clip *clip = LoadMusic::GetNewFightSkillSound(effect);
		EXPECT_EQ(clip ? clip->name : "", name) << effect;
	}
	EXPECT_EQ(LoadMusic::GetNewFightResultSound(2)->name, "defeat");
	EXPECT_EQ(LoadMusic::GetNewFightResultSound(3), nullptr);

	audio.SetNewFightSkillSound(10200);
	audio.SetNewFightSkillSound(10202); // silent, so the last one goes on
	EXPECT_EQ(Heard("NewFightSkill"), "Sound/NewFightSkillSound/cure");
	audio.PlayBuffAddHpSound(10200);
	audio.PlayBuffAddHpSound(10202);
	// Unlike the skill channel above, this one is silent after an effect without a sound.
	EXPECT_EQ(Heard("BuffAddHp"), "");
}

TEST_F(AudioPanelTest, RainAndSnowAreHeardWhileTheyFall) {
	struct {
		int weather;
		const char *sound;
	} cases[] = {{56, "Sound/Weather/56"}, {60, "Sound/Weather/56"},
	             {59, "Sound/Weather/59"}, {57, ""},
	             {56, "Sound/Weather/56"}, {0, ""}}; // the last game has ended
	// The order matters: 60 shares the sound of 56 and follows it directly, and both 57 and 0 have
	// to silence a sound that was playing.
	for (auto [weather, sound] : cases) {
		PlayerData::GetWorldInfo()->WeatherID = weather;
		Game::Pass(0.1);
		EXPECT_EQ(Heard("Weather"), sound) << weather;
	}
	PlayerData::GetWorldInfo()->WeatherID = 56;
	// Here the switch for music also ends what already plays, while the rain itself goes on.
	settings.IsOpenMusic = false;
	Game::Pass(0.1);
	EXPECT_EQ(Heard("Weather"), "");
}

TEST_F(AudioPanelTest, AMapHasItsSoundsOfTheSeason) {
	OnlyRows voices(CSV::voice_def::ms_table,
	                R"([{"id": 1, "name": "Owl"}, {"id": 2, "name": "Waves"}, {"id": 3, "name": "Wind"}])");
	OnlyRows maps(CSV::instance_def::ms_table, R"([{"id": 1001, "spring": [1], "winter": [2, 0, 3]}])");
	OnlyRows survival(CSV::survive_instance_def::ms_table, R"([{"id": 100005, "summer": [3]}])");
	struct {
		int map, season;
		std::vector<std::string> sounds;
	} cases[] = {
	    {1001, 51, {"Owl"}}, {1001, 54, {"Waves", "Wind"}}, {100005, 52, {"Wind"}}, {1001, 53, {}}, {7, 51, {}}};
	// Seasons 51 to 54 stand for spring to winter. In winter map 1001 lists 2, 0 and 3; 0 has no
	// row and is skipped, which leaves Waves and Wind. Map 100005 is found in the survival table,
	// and map 7 in neither.
	for (auto &[map, season, sounds] : cases) {
		PlayerData::GetHero()->MoveState.MapID = map;
		PlayerData::GetWorldInfo()->SeasonID = season;
		audio.InitWeatherSound();
		Engine::Step(0.01f);
		std::vector<std::string> found;
		// The list is compared whole, so sounds left over from the case before would show.
		for (const NodeRef &item : audio.node->Child("WeatherList")->Children())
			found.push_back(item->Get<Sound>()->clip->name);
		EXPECT_EQ(found, sounds) << map << " in " << season;
	}
}

/// Its next time is drawn when it begins. One that came meanwhile would be missed, until the next day.
TEST_F(AudioPanelTest, SurroundingsAreOverBeforeTheirNextTime) {
	constexpr double WorldSeconds = 200; // in each second
	// Pauses are counted in world seconds, of which 200 pass in a real one: a clip of 10 seconds
	// needs a first pause above 2000.
	for (const auto &voice : CSV::voice_def::ms_table)
		if (CSV::Ints pauses = voice.type_para2(); voice.type() == 1 && pauses.size() > 1)
			EXPECT_GT(pauses[0], LoadMusic::GetWeatherAudio(voice.name())->seconds * WorldSeconds) << voice.id();
}

TEST_F(AudioPanelTest, NoPlaceIsMuteInAnySeason) {
	auto check = [](const auto &maps) {
		for (const auto &map : maps)
			for (CSV::Ints voices : {map.spring(), map.summer(), map.autumn(), map.winter()}) {
				EXPECT_FALSE(voices.empty()) << map.id();
				// An id is good only if it has a row and that row's name leads to a clip.
				for (int id : voices) {
					const auto *voice = CSV::voice_def::Find(id);
					EXPECT_TRUE(voice && LoadMusic::GetWeatherAudio(voice->name())) << map.id() << ": " << id;
				}
			}
	};
	check(CSV::instance_def::ms_table);
	check(CSV::survive_instance_def::ms_table);
}

} // namespace
