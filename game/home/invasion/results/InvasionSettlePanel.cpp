/*
 * Has HomeInvasionModule settle the run in the first frame and turns the one result into the
 * panel's parts: stars, a block for each building, special finds, losses and drops. The special
 * finds are not taken from that result but worked out from the invaders on record. After that an
 * offer may be queued, its chance depending on the stars. OnClose closes the panel before it
 * offers a further level.
 */
#include "game/home/invasion/results/InvasionSettlePanel.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/levels/HomeInvasinEntryPanel.h"
#include "game/home/invasion/levels/LvUnLockHintPanel.h"
#include "game/home/invasion/map/InvasionTexts.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropInfo.h"
#include "game/items/PropModule.h"
#include "game/items/costs/ItemList.h"
#include "game/items/rewards/GainToast.h"
#include "game/items/rewards/RewardList.h"
#include "game/save/Records.h"
#include "game/shop/ShopModule.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/ui/GameHintPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/units/MonsterInfo.h"
#include "tables/animal_attack_device.h"
#include "tables/animal_attack_storage_strength.h"

#include <algorithm>

COMPONENT_NAME(InvasionSettlePanel)

using namespace InvasionRecords;

namespace {
// Numbers of texts. Names without a value take the next number, so DrivenOff is 1719 and
// NothingThisTime 1722; a name put in between would shift them.
enum {
	Produces = 792,
	Intact = 1718,
	DrivenOff,
	NothingLost = 1721,
	NothingThisTime,
	KnowHowIsFull = 1797,
	NeverAnyLoss = 2238
};
} // namespace

static bool IsPointsStoreFull() {
	auto *storage = CSV::animal_attack_storage_strength::Find(HomeInvasionModule::PointsStorage());
	// What the player owns of the store's item is held against the limit for the storage's level.
	// Without a table row the store does not count as full.
	return storage && BackpackModule::GetPropNum(storage->items_type_id(), storage->items_id()) >=
	                      HomeInvasionModule::GetStorageLimit(storage->id());
}

void InvasionSettlePanel::Created() {
	InvasionDialog::Created();
	OnClick("TrueBtn", &InvasionSettlePanel::OnClose);
	At("PushBtn")->Show(ShopModule::HasStore());
	OnClick("PushBtn", [] { NoviceBenefit::SayIfNone(HomeInvasinEntryPanel::PushMultipleGift()); });
}

void InvasionSettlePanel::FirstFrame() {
	auto result = HomeInvasionModule::Settle();
	// Without a result nothing below is filled in, and no offer is made.
	if (!result) return;
	// The list tells the same things, and toasts of the last kills would cover it.
	GainToast::Forget();
	GameHintPanel::ClearAllSuspensions();
	InvasionTexts::ShowMarks(At("Star"), result->stars);
	for (const auto &building : result->buildings) InitOutputDesc(building, result->kills);
	InitSpecial();
	InitLoss(*result);
	Find<RewardList>("Drop/List")->Show(result->drops);
	At("Drop/Null")->Show(result->drops.empty());
	PushNoviceBenefit(result->stars);
}

void InvasionSettlePanel::InitOutputDesc(const Settlement::Building &building, int kills) {
	auto *device = CSV::animal_attack_device::Find(building.id);
	// A building without a row in the device table gets no block.
	if (!device) return;
	NodeRef block = Util::CloneObj(At("BuildItem"), At("BuildInfo"));
	block->name = AsText(device->device_type());
	block->Find<Image>("Icon")->sprite =
	    building.life > 0 ? LoadSprite::GetHomeBuild(device->res_id()) : LoadSprite::GetDevice("BuildRuins");
	block->Find<Text>("Name")->text = DescFormat::GetDesc(device->name());
	// Fractions are cut off, so a building at 0.999 shows 99% and not 100%. One at 0.004 would
	// show 0%, but is raised to 1% to tell it from a ruin.
	int intact = building.life > 0 ? std::max(Truncate(building.life * 100), 1) : 0; // only a ruin has nothing left
	block->Find<Text>("Value")->text = Format("{0}{1}{2}%", Word(Intact), Word(Words::Colon), intact);
	std::string &output = block->Find<Text>("OutPut")->text;
	output = Word(Produces) + (building.products.empty() ? Word(Words::None) : "");
	for (const auto &product : building.products) output += "\n" + Listed({product});
	// This replaces the whole text built so far, products included: the bag's building tells how
	// many beasts were driven off.
	if (device->device_type() == BagBuilding) output = Word(DrivenOff) + AsText(kills);
	// The warning is added only when the store has produced something this time and is full now.
	if (device->device_type() == PointsStore && !building.products.empty() && IsPointsStoreFull())
		output += "\n" + InRed(Word(KnowHowIsFull));
}

/// They were granted one by one during the run, also for a beast whose halves fought on.
void InvasionSettlePanel::InitSpecial() {
	auto fallen =
	    std::ranges::count_if(Invaders(), [](auto &beast) { return beast->Hp < 1 && beast->SplitTimes == 0; });
	Records<PropInfo> finds;
	if (auto *map = CurrentMap())
		for (int id : map->special_items_id())
			if (int count = int(fallen) * HomeInvasionModule::SpecialDropNum(map->id(), id); count > 0)
				finds.push_back(PropModule::CreatProp(HomeInvasionModule::SpecialItem, id, count));
	SetText("Special/Desc", finds.empty() ? Word(NothingThisTime) : Listed(finds));
}

void InvasionSettlePanel::InitLoss(const Settlement &result) {
	// An empty list of losses has two meanings: the bag was at risk and nothing was lost, or it
	// was not at risk to begin with.
	int noLoss = HomeInvasionModule::BagIsAtRisk() ? NothingLost : NeverAnyLoss;
	SetText("Loss/Desc", result.losses.empty() ? Word(noLoss) : InRed(Listed(result.losses)));
}

/// The weaker the run, the likelier; never over the tutorial's hand.
void InvasionSettlePanel::PushNoviceBenefit(int stars) {
	int chance = stars < 2 ? 7000 : stars < 5 ? 4000 : 0;
	// The draw starts at 1, so a chance of 0 never succeeds and five stars or more bring no offer.
	// Up to one star it is about 70%, with two to four about 40%.
	if (Random::Range(1, 10000) < chance)
		NoviceBenefit::OfferWhenFree([] { HomeInvasinEntryPanel::PushMultipleGift(); });
}

void InvasionSettlePanel::OnClose() {
	InvasionDialog::OnClose();
	// A level of 0 means that there is none to offer.
	if (int next = HomeInvasionModule::LevelToOffer())
		if (auto offer = Open<LvUnLockHintPanel>()) offer->Init(next);
}
