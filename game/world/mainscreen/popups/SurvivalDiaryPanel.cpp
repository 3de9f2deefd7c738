/*
 * Fills the diary once when it is created, with the season, a random thought and the hero's head
 * and name. Frame renews the two lines that depend on time: the hint about the next season and the
 * number of days. PutPenDown runs as a task beside this and sets an image behind the thought one
 * frame later.
 */
#include "game/world/mainscreen/popups/SurvivalDiaryPanel.h"

#include "engine/base/Texts.h"
#include "engine/base/Whim.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/units/hero/HeroName.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/weather/WeatherMoudle.h"
#include "tables/season.h"

COMPONENT_NAME(SurvivalDiaryPanel)

void SurvivalDiaryPanel::Created() {
	SetText("Title", DescFormat::GetWorldStockDesc(2537));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	ShowSeason();
	ShowHero();
	Run(PutPenDown());
}

void SurvivalDiaryPanel::ShowSeason() {
	const WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	auto *season = CSV::season::Get(world.SeasonID);
	if (!season) return;
	std::string name = DescFormat::GetDesc(season->season_name());
	Find<Image>("Top/Icon")->sprite = LoadSprite::GetMainPanel("SeasonIcon_" + AsText(world.SeasonID));
	SetText("Top/SeasonName", name);

	auto thoughts = season->season_rand_desc();
	if (thoughts.size() == 0) return;
	// The comparison adds 1 from the start season on. With 2 years passed and a start season of 3,
	// season 4 gives 3 and season 1 gives 2.
	int year = world.PassYear + (world.SeasonID >= WeatherMoudle::GetStartSeason());
	// Relies on Range leaving out its upper end, since size() is no valid index.
	std::string thought = DescFormat::GetDesc(thoughts[Whim::Range(0, int(thoughts.size()))]);
	SetText("DiaryDesc", Replace(Replace(thought, "{season}", name), "{season_times}", AsText(year)));
}

void SurvivalDiaryPanel::ShowHero() {
	const HeroInfo &hero = *PlayerData::GetHero();
	int frame = PlayerData::Me->THisSkinInfo->HeroHeadFrameID;
	Find<Image>("Down/Icon")->sprite = LoadSprite::GetRoleHeadSquare(hero.ID);
	if (frame) Find<Image>("Down/Icon/Image")->sprite = LoadSprite::GetHeadFrame(frame);
	At("Down/Icon/Image")->Show(frame != 0);
	SetText("Down/Info/Name", HeroName(hero));
}

/// Behind the last letter, once the text has its place.
Task SurvivalDiaryPanel::PutPenDown() {
	co_await NextFrame();
	auto text = Find<Text>("DiaryDesc");
	const auto &letters = text->Laid().letters;
	// A thought can be missing or empty, and back() needs at least one letter.
	if (letters.empty()) co_return;
	const auto &last = letters.back();
	Rect box = text->node->Box();
	// The letter's height counts from y + h of the box. With y -100, h 200, a letter at -50 and
	// size 30 this gives 65.
	At("DiaryDesc/Image")->SetLocalPos({box.x + last.place.x + 10, box.y + box.h + last.place.y + last.size - 15, 0});
}

void SurvivalDiaryPanel::Frame() {
	SetText("Top/NextSeasonHint", WeatherMoudle::GetNextSeasonHint());
	SetText("Down/Info/LiveTime", AsText(TimeSchedule::GetDay()));
}
