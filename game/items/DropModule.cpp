/*
 * Puts what the player gains where its type is kept and then lets the rest of the game know. Lists
 * and rolled rows are taken apart into single grants; each passes through AddWithHint for its
 * toast, AddDropProp for the festival's doubling and AddAsItIs, where Store picks the place by
 * type and tasks, hints and statistics follow. Types without a place of their own end in the
 * backpack. The state lies in global save objects, so the player and his hero must be loaded
 * before a grant. OtherWayBuyDrop and the DropSkin family write straight to the shop's lists and
 * skip that path.
 */
#include "game/items/DropModule.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/rewards/GainToast.h"
#include "game/items/rewards/GetPropHintPanel.h"
#include "game/modes/arcane_weapons/ArcaneWeaponManager.h"
#include "game/modes/festivals/Festival.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/festivals/SpringFestivalData.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/forever_equipment/ForeverEquipSystem.h"
#include "game/modes/forever_equipment/ForeverEquipment.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/modes/minigames/ThreeConsumerData.h"
#include "game/modes/museum/Museum.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PetRecords.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/salvage/Salvage.h"
#include "game/shop/sharing/ShareMoudel.h"
#include "game/shop/sharing/storepage/SharePetPanel.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/PopupWindowManager.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/units/TalismanSystem.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/elements/notices/DebrisInfoPanel.h"
#include "game/world/escape/EscapeInfoPanel.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/mainscreen/MainPanel.h"
#include "game/world/riddles/SolvingPuzzlesInfoPanel.h"
#include "tables/island_left_auxiliary_def.h"
#include "tables/partner_def.h"

#include <algorithm>

// A linear search keeps the list free of doubles; the order is that of the first gain.
static void AddOnce(std::vector<int> &list, int id) {
	if (!Util::ArrayContain(list, id)) list.push_back(id);
}

/// Adds to a count under a number; what a count may hold bounds it.
static void Add(Counts &counts, int key, int num) {
	int &count = counts[AsText(key)];
	// Summed in 64 bits, since the int could overflow before the cap is applied: 2000000000 +
	// 500000000 no longer fits 32 bits. Nothing bounds the count from below.
	count = int(std::min<int64_t>(int64_t(count) + num, NumFormat::Largest));
}

// Both ends belong to the range.
static bool IsBetween(int id, int first, int last) { return id >= first && id <= last; }

// Where each type goes

/// Asks the player once to share his pets, but not right after the first, who has only just arrived, nor over a
/// screen that is still showing him the new one.
static void OfferSharing() {
	constexpr size_t Few = 3; // kinds
	ExplorationSchedule &schedule = *PlayerData::Me->explorationSchedule;
	// Counts ids and not animals: ten pets of one kind are still one. AddPets lists the id before
	// it calls this, so the third kind already passes.
	if (schedule.HadPetList.size() < Few) return;
	const std::string &store = FileSaveData::Me->Platform;
	if (store == "VIVO" || store == "OPPO" || store == "HUAWEI" || !MainPanel::Me || schedule.IsGetShareReward ||
	    schedule.GuideID <= 30 || LoadPanel::PanelIsActive("NewFightSquarePanel"))
		return;
	PopupWindowManager::Instance->PopupWindow({{
	    .popup =
	        [] {
		        // AddPets comes here once for each pet, so several popups may be asked for before
		        // the first one runs; the flag is therefore read again.
		        bool &wasAsked = PlayerData::Me->explorationSchedule->IsGetShareReward;
		        // Set only when the panel did open; a failed attempt leaves the offer for a later
		        // pet.
		        if (!wasAsked) wasAsked = bool(Open<SharePetPanel>());
	        },
	    .finished = [] { return !LoadPanel::PanelIsActive("SharePetPanel"); },
	}});
}

// The kind goes into HadPetList first, because OfferSharing counts that list. Each pet is an
// object of its own, which gets its unit ID before it is recorded and taken in. An id that yields
// no pet ends the whole grant, the statistics included.
static void AddPets(int id, int num, DropPropWay way) {
	AddOnce(PlayerData::Me->explorationSchedule->HadPetList, id);
	for (int i = 0; i < num; i++) {
		auto pet = PetData::CreatPet(id);
		if (!pet) return;
		PetData::SetPetUnitID(PlayerData::GetPetHouse(), *pet);
		PetRecords::Me->AddPetData(*pet, way);
		PetData::TakeIn(pet);
		OfferSharing();
	}
	if (id == 11031) TalkingDataMoudle::GameEventMonitor("成功捕捉到蓝脚鲣鸟");
}

// Unlike AddPets, this neither lists the kind nor records the pet, and it makes no offer to share.
static void AddGrownPets(int id, int num) {
	for (int i = 0; i < num; i++) {
		auto pet = PetData::CreatAddAttributePet(id);
		if (!pet) return;
		PetData::TakeIn(pet);
	}
}

// A page is owned once or not at all, so no count is taken and a second copy changes nothing. It
// is stored before the panel is tested: away from the main screen it is still gained, only
// silently.
static void AddTornPage(int id) {
	std::vector<int> &pages = PlayerData::Me->VolumeIDList;
	if (Util::ArrayContain(pages, id)) return;
	pages.push_back(id);
	if (!LoadPanel::PanelIsActive("MainPanel")) return;
	if (auto panel = Open<DebrisInfoPanel>()) panel->Init(id, {});
}

static void AddPoints(int id, int num) {
	// The id decides the purse. Salvage points lose their hundreds for the key: 512 is kept under
	// 12.
	if (IsBetween(id, 500, 599)) return Add(GameInfoData::Me->salvage->residualIntegralDic, id % 100, num);
	if (id == 601) return IslandAssassin::IslandAssassin::Instance->holidyTaskBook.AddExp(num);
	LostLandInfo &lostLand = *PlayerData::Me->ThisLostLandInfo;
	Add(lostLand.ExpendsDic, id, num);
	int limit = HomeInvasionModule::GetStorageLimit(PropType::Points, id);
	int &held = lostLand.ExpendsDic[AsText(id)];
	// A limit of 0 or less means none. What exceeds it is lost to the purse but not to the total
	// below: with a limit of 1000, 950 held and 100 gained, ExpendsDic ends at 1000 while
	// AllExpendsDic grows by 100.
	if (limit > 0) held = std::min(held, limit);
	Add(lostLand.AllExpendsDic, id, num);
}

static void AddArtifact(int id, int num) {
	// A reference to the entry itself, so that the artifact made on the next line lands in the
	// bag.
	auto &artifact = PlayerData::Me->artifactBag->ArtifactDic[AsText(id)];
	if (!artifact) artifact = std::make_shared<ArtifactInfo>(ArtifactInfo{.ID = id});
	artifact->Num = int(std::min<int64_t>(int64_t(artifact->Num) + num, NumFormat::Largest));
}

static void AddHandyman(int id, int num) {
	HandyManSystem &handymen = *PlayerData::Me->handyManSystem;
	// The first of an id becomes a handyman with a record of his own; while that exists, later
	// ones only raise a count in the stash.
	if (handymen.PlaceHandyman.Contains(AsText(id)))
		Add(handymen.HandymanStashDic, id, num);
	else
		handymen.PlaceHandyman[AsText(id)] = std::make_shared<Handyman>(HandyManModule::CreatHandyMan(id));

	auto *row = CSV::partner_def::Get(id);
	// Both must hold, a guide on the screen and a step no later than 10. After that step a partner
	// of type 0 leads to OpenFunctionRightNow even while the guide is there.
	bool guided = GuidePanel::Me && PlayerData::Me->explorationSchedule->GuideID <= 10;
	if (!guided && row && row->type() == 0 && TimeSchedule::Me) TimeSchedule::Me->OpenFunctionRightNow();
}

static void AddForeverEquipment(int id, int num) {
	// One piece carries the whole count. The unlock flag is raised only once the piece exists, so
	// an id that yields none unlocks nothing.
	auto piece = ForeverEquipment::CreatForeverEquip(id);
	if (!piece) return;
	piece->Num = num;
	ForeverEquipment::AddForeverEquip(piece);
	PlayerData::Me->explorationSchedule->IsUnLockForeverEquip = true;
}

/// Tells of riddles and of clues to leave the island.
static void ShowClue(int type, int id) {
	if (!MainPanel::Me) return;
	// Riddles 40 to 54 and 63 to 74 pass without panel or event; number 6 is reported but opens no
	// panel.
	if (type == PropType::Riddle && !IsBetween(id, 40, 54) && !IsBetween(id, 63, 74)) {
		if (id != 6) {
			if (auto panel = Open<SolvingPuzzlesInfoPanel>()) panel->Init(id, {});
		}
		TalkingDataMoudle::GameEventMonitor("获得解密道具—" + PropModule::GetPropName(type, id));
	}
	if (type != PropType::Clue) return;
	// The first row that names this item decides. The panel gets the row's ui id and not the id of
	// the item.
	for (const CSV::island_left_auxiliary_def &clue : CSV::island_left_auxiliary_def::ms_table) {
		if (clue.active_auxiliary_id() != id) continue;
		if (auto panel = Open<EscapeInfoPanel>()) panel->Init(clue.get_ui_id());
		return;
	}
}

static void AddToBackpack(int type, int id, int num) {
	// Negative means no entries, 0 one entry per piece, positive one entry with the whole count.
	// For a num of 5 that is nothing, five entries of 1, or one entry of 5. A num below 1 is
	// forced into the first case.
	int stacks = num < 1 ? -1 : PropModule::PropIsStack(type, id);
	for (int i = 0, entries = stacks < 0 ? 0 : stacks ? 1 : num; i < entries; i++) {
		auto prop = PropModule::CreatProp(type, id, stacks ? num : 1);
		if (!prop) break;
		BackpackModule::PutInBackpack(prop);
	}
	ShowClue(type, id);
}

// A case that returns is the sole place for its type; one that breaks, and types with no case, go
// on to the backpack. A new case for a type with its own store must return, or the item would be
// kept twice. The hero is dereferenced ahead of the switch, so he must exist even for a pet or a
// diamond.
static void Store(int type, int id, int num, DropPropWay way) {
	GameProperty &account = FileSaveData::Me->GProperty;
	HeroInfo &hero = *PlayerData::GetHero();
	switch (type) {
	case PropType::Pet: return AddPets(id, num, way);
	case PropType::GrownPet: return AddGrownPets(id, num);
	case PropType::TornPage: return AddTornPage(id);
	case PropType::TalismanShard: return Add(GameInfoData::Me->talismanSystem->talismanShardsDic, id, num);
	case PropType::ArcaneWeapon: return Entry::ArcaneWeaponManager::DropWeapon(id, num);
	case PropType::Diamond: account.Diamond = NumFormat::DataSum(account.Diamond, num); return;
	case PropType::Gold: hero.Gold = NumFormat::DataSum(hero.Gold, num); return;
	case PropType::TalentPoint: hero.TalentPoint = NumFormat::DataSum(hero.TalentPoint, num); return;
	case PropType::HeroAttribute:
		if (id > 0) Hero::ChangeAttrib(id, float(num));
		return;
	case PropType::Activity:
		// Ids other than 1 and 2 change nothing.
		if (id == 1) GameInfoData::Me->DayTaskMessage->Activation += num;
		if (id == 2) GameInfoData::Me->WeekTaskMessage->Activation += num;
		return;
	case PropType::Right:
	case PropType::Role:
	case PropType::Talent:
	case PropType::RoleSkin:
	case PropType::HeadFrame:
	case PropType::HomeSkin:
	case PropType::HomeDecoration:
	case PropType::GameTalent:
	case PropType::GameRoleSkin:
	case PropType::GameHeadFrame:
	// The count is not handed on: a grant of three does the same as a grant of one.
	case PropType::GameHomeSkin: return PurchaseDropModule::DispensedPurchaseShop(type, id);
	case PropType::MuseumDecoration:
	case PropType::MuseumElement:
	case PropType::MuseumElementPet:
	case PropType::MuseumFlagPattern: return Museum::Museum::AddProp(type, id, num);
	case PropType::Points: return AddPoints(id, num);
	case PropType::Artifact: return AddArtifact(id, num);
	case PropType::ArtifactShard: return Add(PlayerData::Me->artifactBag->ArtifactShardsDic, id, num);
	case PropType::Handyman: return AddHandyman(id, num);
	case PropType::ForeverEquipment: return AddForeverEquipment(id, num);
	case PropType::TripleTileTool: return GameInfoData::Me->threeConsumerData->AddFunctionPropNum(id, num);
	// Listed and then kept in the backpack too, hence break and not return.
	case PropType::Snare: AddOnce(PlayerData::Me->explorationSchedule->HadSnaresList, id); break;
	}
	AddToBackpack(type, id, num);
}

// What follows a grant

static void TellTasks(int type, int id, int num, DropPropWay way) {
	// While there is no main task, the sharing popup at the end is skipped along with the tasks.
	if (PlayerData::Me->mainTaskInfo->TaskID < 1) return;
	bool isNew = way != DropPropWay::退还; // what comes back was counted when it came first
	if (isNew) TaskbarModule::UpdateTaskbarState_Type5(type, id, num);
	// These two are told neither item nor count, and run for returned things as well.
	TaskbarModule::UpdateTaskbarState_Type5_2();
	TaskbarModule::UpdateTaskbarState_Type222();
	if (isNew) TaskbarModule::UpdateTaskbarState_Type223(type, num);
	if (!GuidePanel::Me) ShareMoudel::ShowPropupUI(2, type, id, 0);
}

static void FollowUp(int type, int id, int num) {
	bool isRaceStone = type == PropType::GrowthMaterial && IsBetween(id, 20011, 20015); // with which pets awake
	if (MainPanel::Me && (type == PropType::Pet || isRaceStone)) MainPanel::Me->CheckPetAwakenRedPointHint();
	// He may lose the shard when he falls, and get it back.
	if (type == PropType::Material && id == 10060 &&
	    !std::exchange(PlayerData::Me->explorationSchedule->SunshineIsOpen, true)) {
		// std::exchange raises SunshineIsOpen and gives its old value, so this note opens once. It
		// stands last in the condition, or other items would raise the flag too.
		if (auto panel = Open<ShowHintInfoPanel>()) panel->Init(Word(Words::Note), Word(3027));
	}
	if (type == PropType::Curiosity) {
		if (auto panel = Open<GetPropHintPanel>()) panel->Init(type, id, num);
	}
	// A running total beside the backpack's own count; DeleteDropProp does not lower it.
	if (type == PropType::FestivalItem) Add(GameInfoData::Me->festival->TimePropTotalDic, id, num);
}

/// Some gifts are counted by who runs the game.
static void TellStatistics(int type, int id) {
	struct Gift {
		int type, id;
		const char *name;
	};
	static constexpr Gift MonthCard[] = {{PropType::Pet, 11034, "获得伙伴亚美利哥"},
	                                     {PropType::Chest, 11039, "获得培养礼包"},
	                                     {PropType::HomeSkin, 7, "获得家园皮肤"},
	                                     {PropType::GrownPet, 30171, "获得伙伴卡特"}};
	// Type and id must both match, as an id like 7 says something only within its type. The way of
	// the gain is not asked.
	for (const Gift &gift : MonthCard)
		if (gift.type == type && gift.id == id) TalkingDataMoudle::GameMonitorByKeyValuePair("月卡", gift.name, "*");
	if (type == PropType::Curiosity && id == 40056) TalkingDataMoudle::GameEventMonitor("获得道具【复活药剂蓝图】");
}

/// During a festival its own points and tokens count twice, but not those that were bought.
static int Arriving(int type, int id, int num, DropPropWay way) {
	return way == DropPropWay::商品购买 ? num : IslandAssassin::IslandAssassin::Arriving(type, id, num);
}

// id and num are references: when the callback runs, the caller goes on with the fertilizer in
// place of the word, under the same type. Otherwise both stay as they are.
static void TurnSurplusWord(int type, int &id, int &num) {
	SpringFestival::SpringFestivalData::WordToFertilizer(type, id, num, [&](int manure, int count) {
		id = manure;
		num = count;
	});
}

void DropModule::AddDropProp(int pType, int pID, int pNum, DropPropWay way) {
	// Tested ahead of the doubling, so that no doubling is announced for a gift that is not given.
	if (pNum == 0 || pType == PropType::FreeDiamond) return;
	int arriving = Arriving(pType, pID, pNum, way);
	if (arriving != pNum) Toast(IslandAssassin::IslandAssassin::ItIsDoubled);
	// Doubled by now, so it must go on through AddAsItIs; through this method again, a festival's
	// 5 would become 10 and then 20.
	AddAsItIs(pType, pID, arriving, way);
}

// The order matters. The surplus word is exchanged first, so that store, tasks and statistics see
// the same id and count. Storing comes before tasks and hints, which thus find the item in place,
// and KeepGains comes after the other steps have made their changes.
void DropModule::AddAsItIs(int pType, int pID, int pNum, DropPropWay way) {
	if (pNum == 0 || pType == PropType::FreeDiamond) return;
	TurnSurplusWord(pType, pID, pNum);
	Store(pType, pID, pNum, way);
	TellTasks(pType, pID, pNum, way);
	FollowUp(pType, pID, pNum);
	TellStatistics(pType, pID);
	TimeSchedule::KeepGains();
}

// Lists

void DropModule::ShowHint(int type, int ID, int Num) { GainToast::Tell(ElementBag::NameOfGift(type, ID), Num); }

static void AddWithHint(int type, int id, int num, bool showHint, DropPropWay way) {
	TurnSurplusWord(type, id, num); // here already: what is told is what comes
	if (showHint && type != PropType::HeroAttribute) DropModule::ShowHint(type, id, Arriving(type, id, num, way));
	// num goes on undoubled, because AddDropProp does the doubling: for 5 festival tokens the
	// toast says 10, and the 5 handed on here become 10 there.
	DropModule::AddDropProp(type, id, num, way);
}

void DropModule::AddDropProp(const std::vector<std::string> &DropInfoList) {
	// A damaged text is logged by ReadDrop and left out; the rest of the list is still given.
	for (const std::string &text : DropInfoList)
		if (auto drop = ReadDrop(text)) AddWithHint(drop->Type, drop->ID, drop->Num, true, DropPropWay::其他);
}

void DropModule::AddDropProp(const Records<PropInfo> &DropInfoList, bool IsShowHint, int DropNum) {
	// The loop runs over a copy, so a grant that changes the caller's list cannot upset it. The
	// product is made in double, where 100000 * 50000 does not overflow as it would in int.
	for (const auto &drop : Records<PropInfo>(DropInfoList))
		AddWithHint(drop->Type, drop->ID, Truncate(double(DropNum) * drop->Num), IsShowHint, DropPropWay::其他);
}

void DropModule::AddDropProp(CSV::Ints pTypes, CSV::Ints pIDs, CSV::Ints pNums, float para, bool IsShowHint,
                             DropPropWay way) {
	// The three columns run side by side, so ids and counts must be at least as long as the types.
	// A count of 3 with a para of 1.5 gives 4.
	for (int i = 0; i < pTypes.size(); i++)
		AddWithHint(pTypes[i], pIDs[i], Truncate(float(pNums[i]) * para), IsShowHint, way);
}

// One number is drawn for the whole row, counts stay as rolled, and each hit gets its toast.
void DropModule::DropForDropID(int DropID) { AddDropProp(AnalysisDrop(DropID, 1, 0)); }

void DropModule::DeleteDropProp(const std::vector<std::string> &DropInfoList) {
	// Reads the same texts as the grant, but takes from what BackpackModule manages.
	for (const std::string &text : DropInfoList)
		if (auto drop = ReadDrop(text)) BackpackModule::DeleteProp(drop->Type, drop->ID, drop->Num);
}

// These four only note the id as owned; a repeated call changes nothing.
void DropModule::DropSkin(int ShopID) { AddOnce(PlayerData::Me->ThisFileShopInfo->SkinList, ShopID); }
void DropModule::DropHeadframe(int ShopID) { AddOnce(PlayerData::Me->ThisFileShopInfo->HeadframeList, ShopID); }
void DropModule::DropHomeSkin(int ShopID) { AddOnce(PlayerData::Me->ThisFileShopInfo->HomeSkinList, ShopID); }
void DropModule::DropHomeDecorate(int ShopID) { AddOnce(PlayerData::Me->ThisFileShopInfo->HomeDecorateList, ShopID); }

void DropModule::OtherWayBuyDrop(const std::vector<std::string> &DropInfoList) {
	for (const std::string &text : DropInfoList) {
		auto drop = ReadDrop(text);
		if (!drop) continue;
		// Written without AddDropProp, so neither tasks nor statistics hear of these.
		if (drop->Type == PropType::RoleSkin) DropSkin(drop->ID);
		if (drop->Type == PropType::HeadFrame) DropHeadframe(drop->ID);
		if (drop->Type == PropType::HomeSkin) DropHomeSkin(drop->ID);
		if (drop->Type == PropType::HomeDecoration) DropHomeDecorate(drop->ID);
		ShowHint(drop->Type, drop->ID, drop->Num);
	}
}
