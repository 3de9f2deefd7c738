/*
 * Searches the suit's layer and collects the finds in Mining().BagList, stacked by type and id,
 * until they are received into the backpack in one go. Drilling decides when to search.
 */
#include "game/modes/handymen/mining/MiningBag.h"

#include "engine/base/Random.h"
#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/items/rewards/GainToast.h"
#include "game/modes/handymen/CityRecords.h"
#include "game/modes/handymen/mining/Pit.h"
#include "tables/tar_pits_layer.h"

#include <algorithm>
#include <utility>

void MiningBag::GetDropReward(bool IsShowHint) {
	constexpr int All = 10000, IntoTheBag = 17901;
	auto *layer = Pit::Layer();
	float factor = layer && Mining().ModuleType == MiningSystem::Surveys ? layer->explore_drop_para() : 1;
	GainToast::Reason reason(Word(IntoTheBag)); // the backpack gets it later
	for (int i = 0; layer && i < layer->common_drop_type().size(); i++) {
		// Each entry is drawn by itself, so a search can bring several things or none. With a
		// probability of 4000 and a survey factor of 1.5, the draw must be below 6000 of 10000.
		if (factor * float(layer->drop_probability()[i]) <= float(Random::Range(0, All))) continue;
		int type = layer->common_drop_type()[i], id = layer->common_drop_id()[i], num = layer->drop_num()[i];
		if (IsShowHint) DropModule::ShowHint(type, id, num);
		AddPropToAromorBag(type, id, num);
	}
	// Set even when nothing was found, so a survey waits its full time before the next search.
	Mining().MiningGetRewordTime = TimeFormat::GetNowSecondsTime();
}

void MiningBag::AddPropToAromorBag(int type, int id, int num) {
	auto &bag = Mining().BagList;
	auto same = std::ranges::find_if(bag, [=](auto &find) { return find->Type == type && find->ID == id; });
	if (same != bag.end())
		(*same)->Num = NumFormat::Sum((*same)->Num, num);
	else
		bag.push_back(std::make_shared<PropInfo>(PropInfo{.ID = id, .Type = type, .Num = num}));
}

// The bag is emptied before its content is handed over, so the same finds can't be granted twice.
void MiningBag::ReceiveAromorBagProp() { DropModule::AddDropProp(std::exchange(Mining().BagList, {}), true, 1); }
