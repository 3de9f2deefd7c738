/*
 * Opens the campaign's panels one after another and passes each to LookAt, in two languages. An
 * entry of the list names the panel and carries a function that brings it to the state worth
 * looking at. Those functions run late, once in each pass, so Sides() gives them the fight data
 * that the shared newFightTypeSystem holds at that moment, not what it held when the list was
 * built.
 */
#include "engine/ui/Button.h"
#include "game/fight/campaign/FightSettlePanel.h"
#include "game/fight/campaign/NewFightSquarePanel.h"
#include "game/fight/campaign/NewFightTowerModule.h"
#include "game/fight/campaign/crack/CrackChallenge.h"
#include "game/fight/campaign/crack/CrackModule.h"
#include "game/fight/campaign/crack/CrackSettlePanel.h"
#include "game/fight/campaign/crack/CrackSquarePanel.h"
#include "game/fight/campaign/outings/SceneFightSettlePanel.h"
#include "game/fight/campaign/simulation/SimulationChallengeSettlePanel.h"
#include "game/fight/campaign/simulation/SimulationChallengeSquarePanel.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/records/FightProgress.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/fight/replay/FightReportPanel.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/save/GameInfoData.h"
#include "game/ui/LoadPanel.h"
#include "tests/game/fight/campaign/Campaigner.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/UnseenScreen.h"

#include <gmock/gmock.h>

namespace {

class CampaignLooks : public testing::Test, public Campaigner {
protected:
	// Works through NewFightSquarePanel::Me, so the panel has to be open before this runs. That is
	// why it is handed to the list as a function and not called by the test itself.
	static void LineUpForTheSummit() {
		NewFightSquarePanel::Me->Init(7506);
		NewFightSquarePanel::Me->OnClickSquareBtn();
		NewFightSquarePanel::Me->Drop(nullptr, {});
	}
	static std::shared_ptr<NewFightData> Sides() { return GameInfoData::Me->newFightTypeSystem->fightData; }
};

} // namespace

TEST_F(CampaignLooks, EverythingFitsInBothLanguages) {
	for (int species : {Dog, Boarlet, Gull, Bees, Eel, Albatross, Pangolin}) AddPet(species, 50);
	// The assignment replaces the whole record: a field that is not named here goes back to its
	// default.
	NewFightTowerModule::Ladder() = {
	    .IsOpen = true, .NowChapter = 5, .Lv = 5, .PlayerPlotChapterList = {5}, .PassChapterList = {4}};
	UnseenScreen still;
	const Exhibit exhibits[] = {
	    {"NewFightTowerPanel", "summit", [] {}},
	    {"NewFightSquarePanel", "line-up", LineUpForTheSummit},
	    {"NewFightPanel", "fight", [] { NewFightPanel::Me->Init(7506, Sides(), NewFightType::推塔); }, 24.3},
	    {"FightReportPanel", "report", [] { FightReportPanel::Me->Init(1, 7506, Sides(), NewFightType::推塔); }},
	    {"CrackSettlePanel", "crack-lost",
	     [] {
		     // The list lies in the record and is no argument of Init, so it is filled in first.
		     CrackModule::Record().unlockPlotList = {6940, 6965, 6969};
		     CrackSettlePanel::Me->Init(0, Sides(), FightProgress::Lost);
	     }},
	    {"CrackChallengePanel", "crack", [] {}},
	    {"CrackSquarePanel", "crack-line-up", [] { CrackSquarePanel::Me->Init(101); }},
	    {"FilghtSelfSquarePanel", "own-line-up", [] {}},
	    {"SimulationChallengeSquarePanel", "practice",
	     [] { SimulationChallengeSquarePanel::Me->Init(Json::Object()); }},
	    {"SimulationChallengeSettlePanel", "practice-won",
	     [] { SimulationChallengeSettlePanel::Me->Init(FightProgress::Won, Sides()); }},
	    {"SceneFightSettlePanel", "outing-won",
	     [] { SceneFightSettlePanel::Me->Init(50801, FightProgress::Won, Sides()); }},
	    {"FightSettlePanel", "layer-lost", [] { FightSettlePanel::Me->Init(7506, FightProgress::Lost); }},
	    {"NewFightStartStoryPanel", "opening", [] {}, 6},
	};
	for (int language : {0, 2}) {
		// The language is part of the name too, so the second pass does not use the names of the
		// first. With 13 entries that makes 26 looks.
		UseScreen(1024, 768, language);
		for (const Exhibit &exhibit : exhibits) LookAt(exhibit, Format("campaign-{0}-{1}", exhibit.name, language));
	}
}
