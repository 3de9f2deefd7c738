// The wheel of the chest store: its slots, the player's picks, and a draw.

#include "engine/base/Texts.h"
#include "game/app/RandomUtil.h"
#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/items/PropInfo.h"
#include "game/items/PropModule.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/Payload.h"
#include "game/net/requests/Request.h"
#include "game/save/Records.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "game/ui/Toast.h"
#include "tables/time_limited_store_lottery.h"

#include <algorithm>

using namespace NetServices;

namespace {
using Wheel = CSV::time_limited_store_lottery;
enum { PickFirst = 3163 };
// The probabilities in the table are parts of this: 250 stands for 2.5 percent.
constexpr int AllChances = 10000;

// The three lists belong together by position, and the first sets the length. An item that cannot
// be made is skipped, so positions in the result may differ from those in the table.
Records<PropInfo> ItemsOf(CSV::Ints types, CSV::Ints ids, CSV::Ints counts) {
	Records<PropInfo> items;
	for (int i = 0; i < types.size(); i++)
		if (auto item = PropModule::CreatProp(types[i], ids[i], counts[i])) items.push_back(item);
	return items;
}
} // namespace

// In the table a slot holds -1 for the big prize, 0 for a pick, or else the type of its fixed
// item. The last kind is folded into Fixed: -1, 0, 7 becomes -1, 0, 1. Without a wheel the list is
// empty.
std::vector<int> NewLimitStoreData::GetSlotTypes() const {
	std::vector<int> types;
	if (const Wheel *wheel = Wheel::Find(PrizePoolID))
		for (int type : wheel->type_of_slot_props()) types.push_back(std::min<int>(type, Fixed));
	return types;
}

int NewLimitStoreData::GetBigPrizeIndex() const {
	std::vector<int> types = GetSlotTypes();
	auto big = std::ranges::find(types, BigPrize);
	return big == types.end() ? -1 : int(big - types.begin());
}

std::vector<int> NewLimitStoreData::GetChoosePrizeIndex() const {
	std::vector<int> slots, types = GetSlotTypes();
	for (int slot = 0; slot < int(types.size()); slot++)
		if (types[slot] == Chosen) slots.push_back(slot);
	return slots;
}

// The big prize has a list of its own; the slots left to the player share the other. `slot` must
// lie within the wheel, as it is not checked.
Records<PropInfo> NewLimitStoreData::GetOptions(int slot) const {
	const Wheel *wheel = Wheel::Find(PrizePoolID);
	if (!wheel) return {};
	return wheel->type_of_slot_props()[slot] == BigPrize
	           ? ItemsOf(wheel->grand_prize_prop_types(), wheel->grand_prize_prop_id(),
	                     wheel->number_of_grand_prize_props())
	           : ItemsOf(wheel->optional_prop_types(), wheel->optional_item_id(), wheel->number_of_optional_props());
}

int NewLimitStoreData::GetChooseIndex(int slot) const {
	const int *pick = PrizePoolChooseDic.Find(AsText(slot));
	return pick ? *pick : -1;
}

void NewLimitStoreData::SetChooseIndex(int slot, int index) { PrizePoolChooseDic[AsText(slot)] = index; }

std::shared_ptr<PropInfo> NewLimitStoreData::GetSlotProp(int slot) const {
	const Wheel *wheel = Wheel::Find(PrizePoolID);
	if (!wheel) return nullptr;
	// For a fixed slot the type of the slot is the type of the item too.
	if (int type = wheel->type_of_slot_props()[slot]; type >= Fixed)
		return PropModule::CreatProp(type, wheel->slot_prop_id()[slot], wheel->numbe_of_slot_props()[slot]);
	Records<PropInfo> options = GetOptions(slot);
	// As a size_t, -1 becomes the largest value, so the one comparison rules out a missing pick
	// and one beyond the options.
	size_t pick = GetChooseIndex(slot);
	return pick < options.size() ? options[pick] : nullptr;
}

// Each slot needs a prize, as the draw may stop at any of them. Tokens are left to Draw.
bool NewLimitStoreData::IsCanDraw() const {
	int slots = int(GetSlotTypes().size());
	for (int slot = 0; slot < slots; slot++)
		if (!GetSlotProp(slot)) return false;
	return slots > 0;
}

int NewLimitStoreData::PrizeDraw() {
	const Wheel *wheel = Wheel::Get(PrizePoolID);
	if (!wheel) return -1;
	// Counted before the test: with a guarantee of 10, nine draws without the big prize make the
	// tenth one give it. Each call counts as a draw, so call it once per token.
	BigPrizeTimes = NumFormat::Sum(BigPrizeTimes, 1);
	if (GetBigPrizeIndex() >= 0 && BigPrizeTimes >= wheel->guaranteed()) return GetBigPrizeIndex();
	int roll = RandomUtil::Range(0, AllChances);
	// Each slot takes its share off the roll until it falls below zero. With 500, 1500 and 8000, a
	// roll of 1200 leaves 700, then -800, so slot 1 wins. If the shares add up to less than the
	// roll, slot 0 is taken.
	for (int slot = 0; slot < wheel->type_of_slot_props().size(); slot++)
		if ((roll -= wheel->probability()[slot]) < 0) return slot;
	return 0;
}

void NewLimitStoreData::AddPrizeDrawRecord(int slot) {
	PrizePoolRecords[AsText(slot)]++;
	// The guarantee starts over whether luck or the guarantee itself brought the prize.
	if (slot == GetBigPrizeIndex()) BigPrizeTimes = 0;
}

int NewLimitStoreData::DrawBigPrizeTimes() const {
	// Without a big prize the key is "-1", which has no wins, so the result is 0.
	const int *wins = PrizePoolRecords.Find(AsText(GetBigPrizeIndex()));
	return wins ? *wins : 0;
}

int NewLimitStoreData::GetDrawTimes() const {
	int sum = 0;
	for (const auto &[slot, wins] : PrizePoolRecords) sum = NumFormat::Sum(sum, wins);
	return sum;
}

void NewLimitStoreData::GetDrawReward(int slot) {
	auto prize = GetSlotProp(slot);
	// Without a prize nothing is recorded, so the wins match what was granted.
	if (!prize) return;
	AddPrizeDrawRecord(slot);
	DropModule::AddDropProp(prize->Type, prize->ID, prize->Num, DropPropWay::其他);
	TalkingDataMoudle::GameMonitorByKeyValuePair(
	    "新限时商店", "抽奖", Format("{0}_{1}", slot, PropModule::GetPropName(prize->Type, prize->ID)));
}

// Both refusals here happen before a token is spent, and `drawn` does not run for them.
void NewLimitStoreData::Draw(std::function<void(int)> drawn) {
	if (!OfGame().IsCanDraw()) return Toast(PickFirst);
	if (OfGame().NavigationOrder < 1) return Toast(Words::NotEnough);
	ServicesDataMethod::ConsumeNavigationLing(
	    Payload::Encipher(Payload::Filler().Set("count", 1)), [drawn](const Json &answer) {
		    NewLimitStoreData &store = OfGame();
		    Json data = Payload::Decipher(answer["resData"].Text());
		    int slot = -1;
		    // The outer answer and the deciphered data carry a code each, and both must be Done.
		    if (CodeOf(answer) == Codes::Done && CodeOf(data) == Codes::Done) {
			    // The service has already taken the token; its count is copied, not reduced by one
			    // here.
			    store.NavigationOrder = data["navigationling"].Int();
			    slot = store.PrizeDraw();
			    store.GetDrawReward(slot);
			    // Saved before `drawn`, so the prize is kept even if the panel closes during the
			    // animation.
			    PurchaseDropModule::SaveNow();
		    } else if (CodeOf(answer) == Codes::Soft) {
			    Toast(Words::NotEnough);
			    // A refusal may carry the true count, in the outer answer and under another
			    // spelling; if not, the old one stays.
			    store.NavigationOrder = answer["navigationLing"].Int(store.NavigationOrder);
		    }
		    drawn(slot);
	    });
}
