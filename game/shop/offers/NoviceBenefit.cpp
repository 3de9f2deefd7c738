/*
 * Remembers which newcomer packs a game has met and decides when one of them is offered. The
 * PushTrigger_ methods search novice_benefits_def for rows that suit an occasion and hand each to
 * PushTrigger, which counts occasions, draws the chance and opens the panel at once or through
 * OfferWhenFree. Each record points at one good of its row, and ResetShopData moves it on when
 * that good has run out. The static methods for several packs work on the records of the present
 * game and skip the counting and the chance.
 */
#include "game/shop/offers/NoviceBenefit.h"

#include "engine/base/Texts.h"
#include "game/app/RandomUtil.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/save/GameInfoData.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopModule.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/mall/Stock.h"
#include "game/shop/offers/NoviceBenefitPushPanel.h"
#include "game/ui/GameLink.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/PopupWindowManager.h"
#include "game/ui/Toast.h"
#include "tables/novice_benefits_def.h"

#include <algorithm>
#include <utility>

using CSV::novice_benefits_def;

Global<bool> NoviceBenefit::comeUnasked{true};

// One pack

void NoviceBenefitShopInfo::Init(int NoviceBenefitTabID) {
	if (!novice_benefits_def::Find(NoviceBenefitTabID)) return;
	this->NoviceBenefitTabID = NoviceBenefitTabID;
	ResetShopData();
}

void NoviceBenefitShopInfo::Init(int shopType, int shopID) {
	IsShowAtShop = true;
	ShopType = shopType;
	ShopID = shopID;
}

void NoviceBenefitShopInfo::ResetShopData() {
	auto *row = novice_benefits_def::Find(NoviceBenefitTabID);
	if (!row) return;
	for (int i = 0; i < row->item_type().size(); i++) {
		// The fields are written before the test because Inventory reads them. If the first of
		// three goods is sold out and the second is not, the loop stops with index 1.
		ShopType = row->item_type()[i];
		ShopID = row->item_id()[i];
		NoviceBenefitShopIndex = i;
		if (Inventory() != 0) return;
	}
}

std::shared_ptr<NoviceBenefitShopInfo> NoviceBenefitShopInfo::OnShow() {
	// The reset comes before the copy, so that the copy starts with a good that can be bought, if
	// there is one.
	ResetShopData();
	return std::make_shared<NoviceBenefitShopInfo>(*this);
}

int NoviceBenefitShopInfo::GetLimitNum() const {
	constexpr int Limit = 6; ///< among what can be asked of goods
	return ToInt(ShopModule::GetShopInfo(ShopType, ShopID, Limit));
}

/// A card that runs need not be bought again.
static bool IsRunningCard(int id) {
	constexpr int Gathering = 3, Month = 10, HalfYear = 12;
	bool hasMonthCard = MonthCardManager::Runs(); // which gathers, too
	if (id == Gathering) return hasMonthCard || MonthCardManager::AcquisitionCardIsHave();
	return id >= Month && id <= HalfYear && hasMonthCard;
}

int NoviceBenefitShopInfo::Inventory() const {
	if (!ShopModule::HasStore() || !Goods::Find(ShopType, ShopID)) return 0;
	if (ShopType != ShopType::MonthCard) return ShopModule::GetShopInventory(ShopType, ShopID);
	int limit = GetLimitNum();
	// A running card uses up one of the limit. The floor of 0 matters: limit 0 less 1 would give
	// -1, which means without end.
	return limit < 0 ? -1 : std::max(limit - IsRunningCard(ShopID), 0);
}

bool NoviceBenefitShopInfo::IsWorthOffering() const {
	// Inventory is 0 for goods that are not found, so it has to be asked first: only then may the
	// result of Find be dereferenced.
	return Inventory() != 0 && !Stock::BringsOnlyNeedless(*Goods::Find(ShopType, ShopID));
}

void NoviceBenefitShopInfo::UpdateShowState() {
	// A record with a row needs that row to exist, one that stands for itself needs a type and an
	// ID. The flag is only ever set here, not cleared.
	if (NoviceBenefitTabID ? novice_benefits_def::Find(NoviceBenefitTabID) != nullptr : ShopType && ShopID)
		IsShowAtShop = true;
}

// Those that the player has met

bool NoviceBenefit::IsHaveCanBuyProp() const {
	// An endless stock of -1 counts as true, like any number but 0.
	return std::ranges::any_of(NoviceBenefitShops, [](auto &pack) { return pack->IsShowAtShop && pack->Inventory(); });
}

bool NoviceBenefit::IsHaveShowPropInShop() const {
	return std::ranges::any_of(NoviceBenefitShops, [](auto &pack) { return pack->IsShowAtShop; });
}

NoviceBenefit::Pack NoviceBenefit::Find(int id) const {
	auto found = std::ranges::find(NoviceBenefitShops, id, [](auto &pack) { return pack->NoviceBenefitTabID; });
	return found == NoviceBenefitShops.end() ? nullptr : *found;
}

void NoviceBenefit::AddAcquiesceShop() {
	for (auto &row : novice_benefits_def::ms_table)
		if (row.is_show() == 0) AddADPushShop(row.id());
}

NoviceBenefit::Pack NoviceBenefit::AddADPushShop(int id) {
	if (!novice_benefits_def::Find(id)) return nullptr;
	// A second call for the same row adds no second record and leaves the red point alone, so
	// AddAcquiesceShop can be repeated.
	if (auto known = Find(id)) return known;
	auto pack = std::make_shared<NoviceBenefitShopInfo>();
	pack->Init(id);
	pack->IsShowAtShop = IsShowRedPoint = true;
	NoviceBenefitShops.push_back(pack);
	return pack;
}

// Occasions

enum Occasion { Revived = 1, LostFight, AskedForHelp };

/// Whether a row names an occasion of that type with parameters that suit.
template<class Test> static bool IsFor(const novice_benefits_def &row, int type, Test suits) {
	// The three lists are read at the same index, so a row has to fill them to the same length.
	for (int i = 0; i < row.appear_type().size(); i++)
		if (row.appear_type()[i] == type && suits(row.appear_para1()[i], row.appear_para2()[i])) return true;
	return false;
}

static bool Always(int, int) { return true; }

bool NoviceBenefit::MayInterrupt() { return *comeUnasked && ShopModule::HasStore() && !GameLink::StoryIsTold(); }

void NoviceBenefit::PushTrigger_Relive() {
	for (auto &row : novice_benefits_def::ms_table)
		if (IsFor(row, Revived, Always)) PushTrigger(row.id(), true, false);
}

void NoviceBenefit::PushTrigger_NonRelive() {
	// The player has asked here, so the stock is not checked and the panel opens without waiting
	// for a free screen. Interval and chance still apply.
	for (auto &row : novice_benefits_def::ms_table)
		if (IsFor(row, AskedForHelp, Always)) PushTrigger(row.id(), false, true);
}

void NoviceBenefit::PushTrigger_FailFight(int MonsterID) {
	// A row with 0 suits every lost fight, one with 12 only a fight against monster 12.
	auto suits = [=](int monster, int) { return monster == 0 || monster == MonsterID; };
	for (auto &row : novice_benefits_def::ms_table)
		if (IsFor(row, LostFight, suits)) PushTrigger(row.id(), true, false);
}

static void OpenFor(const NoviceBenefit::Pack &pack) {
	if (NoviceBenefitPushPanel::Me) return;
	if (auto panel = Open<NoviceBenefitPushPanel>()) panel->Init(pack, nullptr);
}

void NoviceBenefit::OfferWhenFree(std::function<void()> open) {
	if (!MayInterrupt() || GameLink::MainScreenIsCovered()) return;
	// Tests and takes the single waiting place in one step. This has to follow the checks above: a
	// return after it would leave the place taken with nothing in the queue to free it.
	if (std::exchange(GameInfoData::Me->noviceBenefit->isOneWaiting, true)) return;
	PopupWindowManager::Instance->PopupWindow({{
	    .popup = std::move(open),
	    .finished = [] { return !NoviceBenefitPushPanel::Me; },
	    .callback = [] { GameInfoData::Me->noviceBenefit->isOneWaiting = false; },
	}});
}

void NoviceBenefit::PushTrigger(int NoviceBenefitTabID, bool IsCheckInventory, bool isAsked) {
	constexpr int AllChances = 10000;
	auto *row = novice_benefits_def::Find(NoviceBenefitTabID);
	if (!row || !ShopModule::HasStore()) return;
	Pack pack = Find(NoviceBenefitTabID);
	if (!pack) {
		pack = NoviceBenefitShops.emplace_back(std::make_shared<NoviceBenefitShopInfo>());
		pack->Init(NoviceBenefitTabID);
	}
	// The record exists by now, but an occasion with nothing worth offering is not counted.
	if (IsCheckInventory && !pack->IsWorthOffering()) return;
	// The counter starts at -1, so the first occasion makes it 0 and passes without interval or
	// chance. After an offer it is set to 0: with an interval of 3 the next two occasions are
	// skipped and the third draws. A failed draw leaves the counter, so the fourth draws again.
	if (++pack->PushTriggerTimes != 0 &&
	    (pack->PushTriggerTimes < row->interval() || RandomUtil::Range(0, AllChances) >= row->appear_probability()))
		return;
	if (isAsked)
		OpenFor(pack);
	else
		OfferWhenFree([pack] {
			if (pack->IsWorthOffering()) OpenFor(pack); // he may have bought it meanwhile
		});
	// This follows whether or not a window came up, as OfferWhenFree does not tell.
	pack->PushTriggerTimes = 0;
	pack->UpdateShowState();
	IsShowRedPoint = true;
}

int NoviceBenefit::GetNoviceBenefitShopID(int type, int para1, int para2) {
	// Both parameters have to match exactly; 0 does not stand for everything here, as it does for
	// lost fights.
	auto suits = [=](int first, int second) { return first == para1 && second == para2; };
	for (auto &row : novice_benefits_def::ms_table)
		if (IsFor(row, type, suits)) return row.id();
	return 0;
}

// Several at once

Records<NoviceBenefitShopInfo> NoviceBenefit::Available(const std::vector<int> &ids) {
	Records<NoviceBenefitShopInfo> packs;
	for (int id : ids) {
		// Asking has an effect: each row that exists gets a record if it had none, even when
		// nothing of it can be bought. MultipleGiftIsHave does so, too.
		Pack pack = GameInfoData::Me->noviceBenefit->AddADPushShop(id);
		if (!pack) continue;
		pack->ResetShopData();
		if (pack->Inventory() != 0) packs.push_back(pack);
	}
	return packs;
}

bool NoviceBenefit::MultipleGiftIsHave(const std::vector<int> &NoviceBenefitsIDs) {
	return !Available(NoviceBenefitsIDs).empty();
}

bool NoviceBenefit::PushMultipleGift(const std::vector<int> &NoviceBenefitsIDs, std::function<void()> callBack) {
	enum { PacksForYou = 2862, HaveALook = 2864 };
	constexpr int AlwaysListed = 40;
	auto packs = Available(NoviceBenefitsIDs);
	if (packs.empty()) return false;
	auto panel = Open<NoviceBenefitPushPanel>();
	// The result tells whether there were packs, not whether a window opened, so that SayIfNone
	// does not claim that all was bought.
	if (!panel) return true;
	// The list is also used for a single pack when row 40 was among those asked for, even if that
	// row itself is sold out.
	if (packs.size() > 1 || Util::ArrayContain(NoviceBenefitsIDs, AlwaysListed))
		panel->Init(Word(PacksForYou), Word(HaveALook), packs, callBack);
	else
		panel->Init(packs[0], callBack);
	return true;
}

bool NoviceBenefit::PushMultipleGift(int MultipleGiftID, std::function<void()> callBack) {
	std::vector<int> ids;
	for (auto &row : novice_benefits_def::ms_table)
		if (Util::ArrayContain(row.is_homologous(), MultipleGiftID)) ids.push_back(row.id());
	return PushMultipleGift(ids, std::move(callBack));
}

void NoviceBenefit::SayIfNone(bool wereThereAny) {
	if (!wereThereAny) Toast(Words::BoughtAll);
}

int NoviceBenefit::PushMultipleGiftProbability(int MultipleGiftID) {
	// The first row of the group decides the chance for the whole group.
	for (auto &row : novice_benefits_def::ms_table)
		if (Util::ArrayContain(row.is_homologous(), MultipleGiftID)) return row.appear_probability();
	return 0;
}
