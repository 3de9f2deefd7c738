/*
 * Describes a campaign fight to the shared fight screen. One static FightMode::Of, made for
 * NewFightType::推塔, holds the settings and the callbacks for skipping, leaving and settling.
 * OffersSkip reads the skip table against the chapter the ladder stands at, and Settle hands the
 * layer and result held by the fight to FightSettlePanel.
 */
#include "game/fight/campaign/FightSettlePanel.h"
#include "game/fight/campaign/NewFightTowerModule.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/fight/replay/FightMode.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/ui/LoadPanel.h"
#include "tables/skip_during_fight_def.h"

/// By the first row that holds for this chapter and asks for nothing.
static bool OffersSkip(const NewFightPanel &screen) {
	constexpr int OfCampaign = 1, AfterSeconds = 2;
	for (const auto &rule : CSV::skip_during_fight_def::ms_table) {
		// A rule for chapter 3 is passed over while the ladder is at chapter 2 and holds from
		// chapter 3 on.
		if (rule.play_type() != OfCampaign || NewFightTowerModule::Ladder().NowChapter < rule.play_type_para())
			continue;
		if (rule.unlock_type().size() > 0 && rule.unlock_type()[0] != 0) continue;
		// One entry that is reached is enough. Type 2 is measured in seconds shown, every other
		// type in rounds.
		for (int i = 0; i < rule.show_type().size(); i++)
			if ((rule.show_type()[i] == AfterSeconds ? screen.SecondsShown() : screen.FightRound()) >=
			    rule.show_type_para()[i])
				return true;
		// The first row that fits decides alone, so a later row cannot offer the skip before this
		// one does.
		break;
	}
	return false;
}

static void Settle(NewFightPanel &screen) {
	if (auto panel = Open<FightSettlePanel>()) panel->Init(screen.fight->FightLayerID, screen.fight->FightResult);
}

static const FightMode::Of campaign(NewFightType::推塔, {
                                                            .backdrop = [] { return "NewFight_1"; },
                                                            .showsCells = true,
                                                            .speeds = FightMode::CampaignSpeeds,
                                                            .hasTutorial = true,
                                                            .leavesWounds = false,
                                                            .notesRounds = true,
                                                            .offersSkip = OffersSkip,
                                                            .offersQuit = [](const NewFightPanel &) { return true; },
                                                            .quit = [](NewFightPanel &screen) { screen.Leave(); },
                                                            .settle = Settle,
                                                        });
