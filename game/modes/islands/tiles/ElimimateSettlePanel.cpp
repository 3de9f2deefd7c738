/*
 * Shows the outcome of a tile challenge from what ElimimateFightData and IslandEliminateData hold.
 * Init fills the player's side, and the other side only if the island had a holder; ShowTimes then
 * decides whether the times explain the result. The confirm button closes the board and this panel
 * and passes on the bounty.
 */
#include "game/modes/islands/tiles/ElimimateSettlePanel.h"

#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/islands/ElimimateFightData.h"
#include "game/modes/islands/IslandEliminateData.h"
#include "game/modes/islands/map/IslandsInfoPanel.h"
#include "game/modes/islands/tiles/ThreeConsumerGamePanel_Island.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Screen.h"
#include "tables/island_triple_pet_def.h"

namespace IslandsPlunder {

COMPONENT_NAME(ElimimateSettlePanel)
SCREEN(ElimimateSettlePanel, .taps = Screen::Guided)

void ElimimateSettlePanel::Created() {
	OnClick("TrueBtn", [this] { OnClickTrueBtn(); });
}

void ElimimateSettlePanel::Init(int result) {
	constexpr int Won = 1;
	auto &holder = ElimimateFightData::Instance->elimimateIslanderData;
	auto &lineup = IslandEliminateData::Instance->Lineup;
	InitSide(At("Sides/Player"), PlayerCard::Own(), {lineup.begin(), lineup.end()}, result == Won);
	At("Sides/Islander")->Show(holder.IsHaveIslander);
	ShowTimes(result == Won);
	if (holder.IsHaveIslander) {
		PlayerCard::Player islander{.frame = holder.HeadbandID, .name = DescFormat::GetDesc(holder.IslanderName)};
		// Without a portrait the head keeps the default of PlayerCard::Player.
		if (holder.HeadPortraitID > 0) islander.head = holder.HeadPortraitID;
		InitSide(At("Sides/Islander"), islander, holder.LineUpPets, result != Won);
	}
	TalkingDataMoudle::GameMonitorByKeyValuePair("群岛三消", "进入三消玩法结算", "*");
}

/// They tell why somebody who has beaten every camp lost all the same. A place in the queue is decided by others, and a
/// run that was cut off took no time.
void ElimimateSettlePanel::ShowTimes(bool isWon) {
	auto &fight = *ElimimateFightData::Instance;
	auto &holder = fight.elimimateIslanderData;
	int mine = fight.TotalTime(), best = holder.IsHaveIslander ? holder.Time : 0;
	// Times are shown only where they agree with the result. 40 against 50 shows after a win; 60
	// against 50 shows after a defeat but not after a win, and equal times only after a defeat.
	// When the holder has no time, best is 0 and the player's own time is enough.
	bool decided = mine > 0 && (best == 0 || (mine < best) == isWon);
	auto show = [&](const char *side, int time) {
		SetText(side, decided && time > 0 ? IslandsInfoPanel::CombatText(*fight.island, time) : "");
	};
	show("Sides/Player/Time", mine);
	show("Sides/Islander/Time", best);
}

void ElimimateSettlePanel::InitSide(NodeRef side, const PlayerCard::Player &player, const std::vector<int> &pets,
                                    bool isWinner) {
	PlayerCard::ShowHead(side->At("Icon"), player);
	side->Find<Text>("Name")->text = player.name;
	side->At("Win")->Show(isWinner);
	side->At("Fail")->Show(!isWinner);
	Util::RemoveChildren(side->At("Pets"));
	for (int id : pets) {
		// 0 stands for an empty place. Ids that the table does not know are passed over as well,
		// so a side may show fewer icons than it has entries.
		auto *pet = id == 0 ? nullptr : CSV::island_triple_pet_def::Get(id);
		if (!pet) continue;
		NodeRef icon = Util::CloneObj(At("PetItem"), side->At("Pets"));
		icon->Find<Image>("Icon")->sprite = LoadSprite::GetUnitIcon(pet->res_id());
	}
}

void ElimimateSettlePanel::OnClickTrueBtn() {
	if (auto &board = ThreeConsumerGamePanel_Island::Me) LoadPanel::ClosePanel(board->node);
	LoadPanel::ClosePanel(node);
	// The exchange empties bounty as it hands it over, so the same one is not shown again after a
	// later fight.
	IslandAssassin::IslandAssassin::ShowBounty(std::exchange(ElimimateFightData::Instance->bounty, {}));
}

} // namespace IslandsPlunder
