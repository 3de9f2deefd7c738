/*
 * Lists what each band of places pays in a rank list. The row's drops are taken in order, and each
 * gets the label at the same position in the table that BandsOf() picks, so both have to be kept
 * in the same order.
 */
#include "game/modes/ranks/RankRewardShowPanel.h"

#include "game/items/DropModule.h"
#include "tables/rank_list_def.h"

COMPONENT_NAME(RankRewardShowPanel)

static RewardBands::Bands BandsOf(int row) {
	// These are rows of rank_list_def, not the service's list numbers: the arena is row 10 here,
	// but 102 in RankLists.
	enum Rows : int { Arena = 10, FirstOfMuseum = 14, LastOfMuseum = 18, Tournament = 100000 };
	static constexpr const char *OfFights[] = {"1",         "2",         "3",         "4 ~ 10",    "11 ~ 20",
	                                           "21 ~ 40",   "41 ~ 70",   "71 ~ 100",  "101 ~ 15%", "16% ~ 30%",
	                                           "31% ~ 50%", "51% ~ 70%", "71% ~ 100%"},
	                            *OfMuseum[] = {"1",        "2",         "3",         "4 ~ 10",    "11 ~ 50",
	                                           "51 ~ 100", "101 ~ 500", "501 ~ 10%", "11% ~ 50%", "51% ~ 100%"};
	if (row == Arena || row == Tournament) return OfFights;
	if (row >= FirstOfMuseum && row <= LastOfMuseum) return OfMuseum;
	return RewardBands::Usual;
}

void RankRewardShowPanel::InitRewardList(int id) {
	Clear();
	auto *row = CSV::rank_list_def::Get(id);
	// Without a row the loop ends before drop() is read, and nothing is added.
	for (int band = 0; row && band < row->drop().size(); band++)
		Add(PlacesOf(BandsOf(id), band), DropModule::AnalysisDrop_6(row->drop()[band], 1));
}
