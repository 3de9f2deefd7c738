/*
 * Counts, adds and removes what the player owns, of which the backpack list holds just a part.
 * Type and id pick the place: a keyed counter, an account list, the museum, the pets or, failing
 * these, the `PropInfo` records. Counting and deleting by id both ask `CountsOf` first and then
 * switch on the type. Selling and storing work on one record and go by the number that
 * `DeleteProp` says it took. The equipping methods search a bag for a piece and leave the exchange
 * with the worn one to `Wear`.
 */
#include "game/items/BackpackModule.h"

#include "engine/base/Texts.h"
#include "game/app/Log.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/NumFormat.h"
#include "game/items/Backpack.h"
#include "game/items/ItemLimits.h"
#include "game/items/ItemProtection.h"
#include "game/items/PieceNames.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/forever_equipment/ForeverEquipSystem.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/modes/museum/Museum.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/salvage/Salvage.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/ListenMouseClick.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/units/TalismanSystem.h"
#include "tables/equipment_def.h"
#include "tables/lucky_draw.h"

#include <algorithm>

// Refers to the live list, so whatever is changed through it changes the player's bag.
static Records<PropInfo> &Props() { return PlayerData::GetbackpackInfo()->PropList; }

static auto Is(int type, int id) {
	return [=](const auto &prop) { return prop->Type == type && prop->ID == id; };
}

/// Adds up a count of each entry, within what an int may hold.
template<class List, class Count> static int Sum(const List &list, Count &&count) {
	// Summed in 64 bits, since a few large stacks could overflow an int. A negative total becomes
	// 0.
	int64_t sum = 0;
	for (const auto &entry : list) sum += count(entry);
	return int(std::clamp<int64_t>(sum, 0, NumFormat::Largest));
}

static bool IsSalvagePoint(int id) { return id >= 500 && id <= 599; }

/// Where items that have no entry of their own are counted by a key; null for other types.
static Counts *CountsOf(int type, int id) {
	switch (type) {
	case PropType::TalismanShard: return &GameInfoData::Me->talismanSystem->talismanShardsDic;
	case PropType::ArtifactShard: return &PlayerData::Me->artifactBag->ArtifactShardsDic;
	case PropType::Points:
		// Points have two homes: ids from 500 to 599 belong to the salvage, the others to the lost
		// land.
		return IsSalvagePoint(id) ? &GameInfoData::Me->salvage->residualIntegralDic
		                          : &PlayerData::Me->ThisLostLandInfo->ExpendsDic;
	default: return nullptr;
	}
}
// Salvage points drop their hundreds: 507 is kept under "7" and 500 under "0". Other ids are used
// as they are, so 42 is "42".
static std::string KeyOf(int type, int id) {
	return AsText(type == PropType::Points && IsSalvagePoint(id) ? id % 100 : id);
}

int BackpackModule::GetPropNum(int Type, int ID) {
	// A type with counters is settled here. An absent key means 0, and the backpack is not
	// searched for it.
	if (Counts *counts = CountsOf(Type, ID)) {
		const int *count = counts->Find(KeyOf(Type, ID));
		return count ? *count : 0;
	}
	const GameProperty &account = FileSaveData::Me->GProperty;
	// Account lists tell whether something is owned, so the answer is 1 or 0 even if the id stands
	// there twice.
	auto has = [ID](const std::vector<int> &list) { return int(std::ranges::count(list, ID) > 0); };
	switch (Type) {
	case PropType::Pet: return PetData::GetFreePetNum(ID);
	case PropType::Diamond: return account.Diamond;
	case PropType::Gold: return PlayerData::GetHero()->Gold;
	case PropType::RoleSkin: return has(account.SkinList);
	case PropType::HeadFrame: return has(account.HeadframeList);
	case PropType::HomeSkin: return has(account.HomeSkinList);
	case PropType::HomeDecoration: return has(account.HomeDecorateList);
	case PropType::MuseumDecoration:
	case PropType::MuseumElement:
	case PropType::MuseumElementPet:
	case PropType::MuseumFlagPattern: return Museum::Museum::GetPropCount(Type, ID);
	case PropType::Artifact: {
		auto *artifact = PlayerData::Me->artifactBag->ArtifactDic.Find(AsText(ID));
		return artifact ? (*artifact)->Num : 0;
	}
	// `Contains` turns into 1 or 0 here: a handyman is there or not.
	case PropType::Handyman: return PlayerData::Me->handyManSystem->PlaceHandyman.Contains(AsText(ID));
	case PropType::ForeverEquipment:
		return Sum(GameInfoData::Me->foreverEquipSystem->ForeverEquipBag,
		           [ID](const auto &piece) { return piece->ID == ID ? piece->Num : 0; });
	// Several records may share a type and id, so all of them are added up.
	default: return Sum(Props(), [is = Is(Type, ID)](const auto &prop) { return is(prop) ? prop->Num : 0; });
	}
}

int BackpackModule::GetPropNum(int Type) {
	auto count = [](const auto &entry) { return entry.second; };
	switch (Type) {
	case PropType::Pet: return PetData::GetPetNum();
	case PropType::Diamond:
	// Neither of these looks at the id, so 0 will do.
	case PropType::Gold: return GetPropNum(Type, 0);
	// This total covers the lost-land counters; salvage points are not in it.
	case PropType::Points: return Sum(PlayerData::Me->ThisLostLandInfo->ExpendsDic, count);
	case PropType::Artifact:
		return Sum(PlayerData::Me->artifactBag->ArtifactDic, [](const auto &entry) { return entry.second->Num; });
	case PropType::ArtifactShard: return Sum(PlayerData::Me->artifactBag->ArtifactShardsDic, count);
	case PropType::Handyman: return int(PlayerData::Me->handyManSystem->PlaceHandyman.size());
	case PropType::ForeverEquipment:
		return Sum(GameInfoData::Me->foreverEquipSystem->ForeverEquipBag, [](const auto &piece) { return piece->Num; });
	default: return Sum(Props(), [Type](const auto &prop) { return prop->Type == Type ? prop->Num : 0; });
	}
}

/// Takes from the entries in their order; those that become empty go.
static void TakeFromBackpack(int type, int id, int count) {
	// Taking 4 from stacks of 3 and 5 empties the first and leaves 4 in the second. If there is
	// less than `count`, all of it goes and the shortfall is not reported.
	for (const auto &prop : Props()) {
		if (count < 1) break;
		if (!Is(type, id)(prop) || prop->Num < 1) continue;
		int taken = std::min(count, prop->Num);
		prop->Num -= taken;
		count -= taken;
	}
	// Removed after the loop, because erasing inside it would invalidate the iterators.
	std::erase_if(Props(), [&](const auto &prop) { return Is(type, id)(prop) && prop->Num == 0; });
}

void BackpackModule::DeleteProp(int Type, int ID, int Usenum) {
	ListenMouseClick::NoteCost();
	if (Counts *counts = CountsOf(Type, ID)) {
		std::string key = KeyOf(Type, ID);
		int *count = counts->Find(key);
		// A negative number would add to the counter instead of taking from it.
		if (!count || Usenum < 1) return;
		// Taking more than there is does not fail: a salvage counter stays at 0, while another
		// counter loses its key. Taking exactly all leaves the key with 0 in either case.
		if (*count >= Usenum)
			*count -= Usenum;
		else if (Type == PropType::Points && IsSalvagePoint(ID))
			*count = 0;
		else
			counts->Erase(key);
		return;
	}
	switch (Type) {
	case PropType::Equipment: return DeleteEquip(ID, Usenum);
	case PropType::Pet: return PetData::DeletePetIDNum(ID, Usenum);
	case PropType::Diamond:
		ServicesDataMethod::deleteDiamondsBuyGoods(0, 0, 0, "diamonds", Usenum, "材料消耗", AdvertisementType::无, {});
		// The text says that this call is a mistake: the diamonds are to be spent first, and what
		// depends on them is to run after that.
		Log::Error("这是一个错误的调用，改成 消耗钻石再执行后面的逻辑");
		return;
	case PropType::Gold: return Hero::ChangeGold(-Usenum);
	case PropType::HeroAttribute:
		if (ID > 0) Hero::ChangeAttrib(ID, -float(Usenum));
		return;
	// A frame is owned or not, so the number to take plays no part.
	case PropType::HeadFrame: std::erase(FileSaveData::Me->GProperty.HeadframeList, ID); return;
	case PropType::MuseumDecoration:
	case PropType::MuseumElement:
	case PropType::MuseumElementPet:
	case PropType::MuseumFlagPattern: Museum::Museum::DeletePropCount(Type, ID, Usenum); return;
	case PropType::Artifact: {
		auto &artifacts = PlayerData::Me->artifactBag->ArtifactDic;
		auto *artifact = artifacts.Find(AsText(ID));
		if (!artifact || Usenum < 1) return;
		// As with the counters, taking exactly all keeps the entry at 0, and taking more removes
		// it.
		if ((*artifact)->Num >= Usenum)
			(*artifact)->Num -= Usenum;
		else
			artifacts.Erase(AsText(ID));
		return;
	}
	default: TakeFromBackpack(Type, ID, Usenum);
	}
}

int BackpackModule::DeleteProp(const std::shared_ptr<PropInfo> &prop, int Usenum) {
	// The record itself must lie in the bag; one that is merely equal in type and id is turned
	// down. The check on `Usenum` also keeps the bounds of the clamp below in order.
	if (!prop || Usenum < 1 || std::ranges::count(Props(), prop) == 0) return 0;
	ListenMouseClick::NoteCost();
	// Asking for 5 of a stack of 2 takes 2, and callers reckon with that returned number.
	int taken = std::clamp(prop->Num, 0, Usenum);
	prop->Num -= taken;
	if (prop->Num < 1) DeleteProp(prop);
	return taken;
}

void BackpackModule::DeleteProp(const std::shared_ptr<PropInfo> &prop) { std::erase(Props(), prop); }

int BackpackModule::SellProp(const std::shared_ptr<PropInfo> &prop, int Num) {
	if (!prop || !ItemProtection::IsForSale(prop->Type, prop->ID)) return 0;
	// Held in 64 bits, so that the multiplication by the number sold does not overflow an int.
	int64_t price = PropModule::GetPropSellValue(prop->Type, prop->ID);
	int room = ItemLimits::RoomForGoldOf(prop->Type, prop->ID);
	// Payment follows what was really removed. With 5 asked for, room for 3 and a price of 10,
	// three leave the stack and 30 is the sum to pay; the other two stay in the bag.
	int gold = NumFormat::Count(DeleteProp(prop, std::min(Num, room)) * price);
	Hero::ChangeGold(gold);
	TaskbarModule::UpdateTaskbarState_Type222();
	TaskbarModule::UpdateTaskbarState_Type223(PropType::Gold, gold);
	return gold;
}

int BackpackModule::StoreProp(const std::shared_ptr<PropInfo> &prop, int Num) {
	if (!prop || std::ranges::count(Props(), prop) == 0) return 0;
	// Trimmed to the stack, so the warehouse is not given more than leaves the bag.
	Num = std::min(Num, prop->Num);
	// The warehouse must accept before anything is taken here. If it refuses, the record stays
	// whole and the result is 0.
	return Warehouse::WarehouseSystem::Instance->PutInWarehouse(*prop, Num) ? DeleteProp(prop, Num) : 0;
}

void BackpackModule::DeletePropByIndex(int PropIndex, int Usenum) {
	if (PropIndex < 0 || PropIndex >= int(Props().size())) return;
	// Passes its own copy of the pointer. Erasing shifts the list, and a reference to one of its
	// elements would then name another record or none.
	DeleteProp(std::shared_ptr(Props()[PropIndex]), Usenum);
	// Clears out every record that stands at 0, not just this one, so indices taken earlier may no
	// longer fit.
	std::erase_if(Props(), [](const auto &prop) { return prop->Num == 0; });
}

void BackpackModule::DeleteEquip(int ID, int Num) {
	Records<PropInfo> pieces;
	// Works on a list of its own, since the deletions below change the bag.
	std::ranges::copy_if(Props(), std::back_inserter(pieces), Is(PropType::Equipment, ID));
	// The most worn pieces come first and are given up first. Of durabilities 40, 10 and 25, a
	// `Num` of 2 removes those with 10 and 25.
	std::ranges::sort(pieces, {}, &PropInfo::Durable);
	// A negative number removes none, and one beyond the list removes all that match.
	pieces.resize(std::clamp<size_t>(std::max(Num, 0), 0, pieces.size()));
	for (const auto &piece : pieces) DeleteProp(piece);
}

void BackpackModule::PutInBackpack(const std::shared_ptr<PropInfo> &p) {
	Records<PropInfo> &props = Props();
	if (p->Type == PropType::Equipment) {
		// A piece that comes without a number counts as one, for the limits and in the bag.
		p->Num = std::max(p->Num, 1);
		auto isEquip = [](const auto &prop) { return prop->Type == PropType::Equipment; };
		// The limits go by records already here plus the number coming in, for all equipment and
		// for this id alone. Reaching a limit exactly is still allowed.
		bool full = std::ranges::count_if(props, isEquip) + p->Num > MaxEquips ||
		            std::ranges::count_if(props, Is(p->Type, p->ID)) + p->Num > MaxSameEquips;
		// What the warehouse does not take stays here, however full it is.
		if (full && Warehouse::WarehouseSystem::Instance->PutInWarehouse(*p, p->Num)) return;
	}
	// Below 0 the item is not kept at all, 0 gives it a record of its own, and above 0 it joins a
	// record of the same type and id.
	int stacks = PropModule::PropIsStack(p->Type, p->ID);
	if (stacks < 0) return;
	int most = p->Type == PropType::ChestFragment ? ItemLimits::MaxFragments : NumFormat::Largest;
	// This warns and does not turn the item away; what goes beyond `most` is cut off below.
	if (p->Num > ItemLimits::RoomFor(p->Type, p->ID)) Toast(ItemLimits::FullText());
	auto same = stacks ? std::ranges::find_if(props, Is(p->Type, p->ID)) : props.end();
	if (same != props.end()) {
		(*same)->Num = std::min(NumFormat::DataSum((*same)->Num, p->Num), most);
	} else {
		// The bag keeps the caller's record itself here, whereas a joined one merely lends its
		// number to the record already present.
		p->Num = std::min(p->Num, most);
		props.push_back(p);
	}
}

std::shared_ptr<PropInfo> BackpackModule::GetProp(int Type, int ID) {
	// Gives the first matching record, which may hold just part of what `GetPropNum` counts.
	auto found = std::ranges::find_if(Props(), Is(Type, ID));
	return found == Props().end() ? nullptr : *found;
}

void BackpackModule::ResetPropNum(int Type, int ID, int Num) {
	// All matching records give way to a single new one at the end of the list. If none can be
	// created, the item is simply gone.
	std::erase_if(Props(), Is(Type, ID));
	if (auto prop = PropModule::CreatProp(Type, ID, Num)) Props().push_back(prop);
}

bool BackpackModule::IsHaveEquipbyType(int type) {
	return std::ranges::any_of(Props(), [type](const auto &prop) {
		if (prop->Type != PropType::Equipment || PropModule::GetEquipType(prop->ID) != type) return false;
		auto *piece = CSV::equipment_def::Find(prop->ID);
		return piece && piece->map_attack() == 0; // others are thrown, not worn
	});
}

// Equipment that puts itself on

static Records<PropInfo> &PropsOf(OperationPlace place) {
	// Every place but the normal one uses the exploration's bag.
	return place == OperationPlace::Normal ? Props() : OutMapSystem::Instance->outBackpack.propList;
}

static OperationPlace PlaceOfHero() {
	int map = PlayerData::GetHero()->MoveState.MapID;
	// Both ends belong to the new maps: 109999 still does, 110000 does not.
	return map >= 100000 && map <= 109999 ? OperationPlace::NewMap : OperationPlace::Normal;
}

/// Moves a piece from its bag to its place on the hero. What he wore there goes into the bag.
static bool Wear(const std::shared_ptr<PropInfo> &piece, OperationPlace place) {
	// A null piece gets type 0 and is turned down, so callers can pass on a search that found
	// nothing. Types 1 to 7 map to the hero's places 0 to 6.
	int type = piece ? PropModule::GetEquipType(piece->ID) : 0;
	if (type < 1 || type > 7) return false;
	// Leaves the bag before the old piece enters, so it does not count against the equipment
	// limits there.
	std::erase(PropsOf(place), piece);
	if (auto before = PropModule::TakeOff(type - 1)) {
		// The normal bag applies its limits, which may send the old piece to the warehouse. The
		// exploration's bag takes it as it is.
		if (place == OperationPlace::Normal)
			BackpackModule::PutInBackpack(before);
		else
			PropsOf(place).push_back(before);
	}
	Toast(Word(2463) + PieceNames::InToast(piece->ID));
	PropModule::PutOn(*piece);
	return true;
}

/// The piece with the most stars, and among these the least worn one.
template<class Fits> static std::shared_ptr<PropInfo> BestEquip(OperationPlace place, Fits &&fits) {
	std::shared_ptr<PropInfo> best;
	std::pair<int, int> most;
	for (const auto &prop : PropsOf(place)) {
		auto *equip = prop->Type == PropType::Equipment ? CSV::equipment_def::Find(prop->ID) : nullptr;
		if (!equip || !fits(*equip)) continue;
		// Pairs compare by stars first: (5, 10) beats (4, 90), and (5, 20) beats (5, 10).
		std::pair value(equip->equip_star(), prop->Durable);
		// On a tie the piece that comes first in the bag stays chosen.
		if (best && value <= most) continue;
		best = prop;
		most = value;
	}
	return best;
}

void BackpackModule::AutomaticEquip(int EquipID, OperationPlace operationPlace) {
	auto *broken = CSV::equipment_def::Get(EquipID);
	if (!broken) return;
	std::string name = DescFormat::GetDesc(broken->equip_name());
	// A replacement must have the same type and a name that contains the broken piece's name. When
	// none fits, nothing is put on.
	Wear(BestEquip(operationPlace,
	               [&](const CSV::equipment_def &equip) {
		               return equip.equip_type() == broken->equip_type() &&
		                      equip.equip_name().find(name) != std::string_view::npos;
	               }),
	     operationPlace);
}

bool BackpackModule::AutomaticEquipByType(int EquipType) {
	auto ofType = [=](const CSV::equipment_def &equip) { return equip.equip_type() == EquipType; };
	// The place is worked out from the hero's map, and the search and the exchange must use the
	// same one.
	return Wear(BestEquip(PlaceOfHero(), ofType), PlaceOfHero());
}

bool BackpackModule::AutomaticEquipByID(int EquipID) {
	std::shared_ptr<PropInfo> last;
	// The last match in the bag wins, without regard to its wear.
	for (const auto &prop : PropsOf(PlaceOfHero()))
		if (Is(PropType::Equipment, EquipID)(prop)) last = prop;
	return Wear(last, PlaceOfHero());
}

// Diamonds and purchases

void BackpackModule::DeleteDiamond(int Num, DiamondBuyType type) {
	int &diamonds = FileSaveData::Me->GProperty.Diamond;
	// With the service on, the balance is left alone here and the request goes out behind the
	// loading panel. Otherwise it is lowered at once and stops at 0: 100 less 150 leaves 0.
	if (PlayerData::Me->IsOpenServiceSystem) {
		Open<LoadingPanel>();
		ServicesDataMethod::deleteGoods("diamonds", Num, type);
	} else {
		diamonds = std::max(diamonds - Num, 0);
	}
}

std::vector<int> BackpackModule::GetSalvageCanUseDraw() {
	std::vector<int> pools;
	// Pools without a ticket type are passed over before their first entry is read. Of several
	// tickets the first one decides, and one of it is enough.
	for (const CSV::lucky_draw &pool : CSV::lucky_draw::ms_table)
		if (!pool.raffle_ticket_type().empty() &&
		    GetPropNum(pool.raffle_ticket_type()[0], pool.raffle_ticket_id()[0]) >= 1)
			pools.push_back(pool.id());
	return pools;
}

void BackpackModule::ResetFunctionShopList() {
	int diamonds = FileSaveData::Me->GProperty.Diamond; // the login has brought those of the goods
	// Walks a temporary list, so a delivery that changes the saved one cannot disturb the loop.
	for (const auto &[product, count] : Counts(FileSaveData::Me->GSystem.LoginCallBack.ShopList)) {
		auto parts = Split(product, "_");
		// The type and id are the second and third parts: "a_2_15_b" gives 2 and 15. A name with
		// fewer than four parts is passed over.
		if (parts.size() < 4) continue;
		int type = ToInt(parts[1]), id = ToInt(parts[2]);
		// What has been bought before is not delivered again, and the listed count plays no part.
		if (PurchaseDropModule::GetBuyNum(type, id) == 0) PurchaseDropModule::ToDrop(type, id, 1, true);
	}
	// Deliveries above may have added diamonds that the balance already included, so it is put
	// back.
	FileSaveData::Me->GProperty.Diamond = diamonds;
}
