/*
 * Lists the food and medicine that raise one value and carries their use through. Init builds the
 * list from the two tables and makes a cell for each item; a click leads through Open to the
 * item's panel, whose callback ends in Use. Use checks, applies and then takes the item, and has
 * MainAttribInfoPanel look again, which calls Init here and so renews the counts. The stored page
 * and place decide which bag is searched and which advert and gift appear.
 */
#include "game/world/mainscreen/popups/RestoringItems.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropInfo.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/items/using/HeartFood.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/ShopModule.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/rewards/DrugAdPanel.h"
#include "game/shop/offers/NoviceBenefitPushPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/world/mainscreen/popups/MainAttribInfoPanel.h"
#include "tables/drug_def.h"
#include "tables/food_def.h"

#include <algorithm>

namespace {

struct Item {
	int type, id, count;
};

/// The field kit is no help at home.
bool IsOutOfPlace(int type, int id) {
	constexpr int FieldKit = 100;
	// Being at home is judged by the active panels and not by place, so the answer can change
	// while the list stands; Use therefore asks again.
	return type == PropType::Medicine && id == FieldKit &&
	       LoadPanel::PanelIsActive(2, {"HomePanel", "HomeFunctionPanel"});
}

bool IsOffered(const CSV::food_def &food, OperationPlace place) {
	// The column holds 1 for food of an expedition and -1 for the rest. A row with another value
	// is offered in neither place.
	return food.display_location() == (place == OperationPlace::NewMap ? 1 : -1);
}

template<class Row> bool Restores(const Row &row, int kind) {
	auto kinds = row.quick_use_type();
	// One flag for each value, while kind counts from 1: {1, 0, 1} restores health and food but
	// not vigour. A list that is too short restores nothing beyond its end.
	return int(kinds.size()) >= kind && kinds[kind - 1] == 1;
}

} // namespace

void RestoringItems::Created() {
	OnClick("Prop/ViewAd", &RestoringItems::OnClickViewAd);
	OnClick("Prop/Gift", &RestoringItems::OnClickGift);
}

void RestoringItems::Init(int kind, OperationPlace operationPlace) {
	page = kind;
	place = operationPlace;
	InitAdvert();
	InitGift();
	std::vector<Item> items;
	auto add = [&](int type, int id) { items.push_back({type, id, Owned(type, id)}); };
	for (auto &row : CSV::food_def::ms_table)
		if (Restores(row, kind) && IsOffered(row, place)) add(PropType::Food, row.id());
	for (auto &row : CSV::drug_def::ms_table)
		if (Restores(row, kind) && !IsOutOfPlace(PropType::Medicine, row.id())) add(PropType::Medicine, row.id());
	// Stable, so that both groups keep the order of the tables, food before medicine: counts of 0,
	// 2, 0, 5 become 2, 5, 0, 0.
	std::stable_partition(items.begin(), items.end(), [](const Item &item) { return item.count > 0; });
	At("Prop/Others")->Show(place == OperationPlace::NewMap && HasOtherFood());

	// Init runs again after each use, and the old cells would otherwise stay beside the new ones.
	for (const NodeRef &old : At("Prop/Scroll View/Viewport/Content")->Children()) old->Remove();
	for (auto &[type, id, count] : items) AddCell(type, id, count);
}

/// Only what grows beyond the fog is listed there, though food that is eaten at home is found there, too.
bool RestoringItems::HasOtherFood() const {
	return std::ranges::any_of(OutMapSystem::Instance->outBackpack.propList, [this](const auto &item) {
		// Items other than food get no row and are passed over.
		auto *food = item->Type == PropType::Food ? CSV::food_def::Find(item->ID) : nullptr;
		return food && !IsOffered(*food, place) && Restores(*food, page);
	});
}

void RestoringItems::InitAdvert() {
	At("Prop/ViewAd")->Show(place == OperationPlace::Normal);
	SetText("Prop/ViewAd/Text", Word(1084));
	// The hints follow the caption in the text table: 1085 for health, 1086 for vigour, 1087 for
	// food.
	SetText("Prop/ViewAd/Hint", Word(1084 + page));
}

void RestoringItems::OnClickViewAd() {
	AdvertisementInfo &advert = *PlayerData::Me->ThisAdvertisementInfo;
	advert.Type = AdvertisementType::属性药剂;
	advert.AttribID = page;
	// The :: is needed, because inside this class the plain name finds the member Open that takes
	// an item.
	if (auto panel = ::Open<DrugAdPanel>()) panel->Init(page);
}

/// The pack for newcomers that belongs to a value; none where nothing can be bought.
static NoviceBenefit::Pack GiftFor(int page) {
	// Pages 1, 2 and 3 ask for the packs 7, 8 and 9.
	return ShopModule::HasStore() ? GameInfoData::Me->noviceBenefit->AddADPushShop(page + 6) : nullptr;
}

void RestoringItems::InitGift() {
	auto gift = place == OperationPlace::Normal ? GiftFor(page) : nullptr; // on an expedition it would lie at home
	if (gift) gift->ResetShopData();
	At("Prop/Gift")->Show(gift && gift->Inventory() != 0);
	if (!gift) return;
	Find<Image>("Prop/Gift/Image")->sprite = ShopModule::GetShopIcon(gift->ShopType, gift->ShopID);
}

void RestoringItems::OnClickGift() {
	if (auto panel = ::Open<NoviceBenefitPushPanel>()) panel->Init(GiftFor(page), nullptr);
}

void RestoringItems::AddCell(int type, int id, int count) {
	NodeRef cell = At("Prop/PropItem")->Clone(At("Prop/Scroll View/Viewport/Content"));
	cell->Show(true);
	cell->name = Format("{0}_{1}", type, id);
	auto image = cell->Find<Image>("Image");
	image->sprite = LoadSprite::GetMaterialSprite(type, id, -1);
	if (count == 0) image->color.a = 0.4f;
	cell->Find<Text>("Num")->text = AsText(count);
	// The count is looked up at the click and not taken from the cell, which may be older.
	cell->Find<Button>("")->click.Add([self = Ref(this), type, id] { self->Open(type, id, self->Owned(type, id)); });
}

int RestoringItems::Owned(int type, int id) const { return Costs().In(place).Owned({type, id}); }

/// The stack that lies in the bag that is used here.
std::shared_ptr<PropInfo> RestoringItems::FindItem(int type, int id) const {
	if (place == OperationPlace::Normal) return BackpackModule::GetProp(type, id);
	for (const auto &item : OutMapSystem::Instance->outBackpack.propList)
		if (item->Type == type && item->ID == id) return item;
	return {};
}

void RestoringItems::Open(int type, int id, int count) {
	if (auto panel = ::Open<PropInfoPanel>())
		panel->InitAttribProp(type, id, count, [self = Ref(this), type, id](int used) { self->Use(type, id, used); });
}

void RestoringItems::Use(int type, int id, int count) {
	auto refuse = [](int word) { Toast(word); };
	if (count <= 0) return;
	auto item = FindItem(type, id);
	if (!item || item->Num <= 0) return refuse(564);
	if (HeartFood::Is(type, id)) {
		if (HeartFood::WasEatenToday(id)) return refuse(1570);
		// It counts once a day, so a larger choice is cut to one piece.
		count = 1;
	}
	if (IsOutOfPlace(type, id)) return refuse(1570);

	count = std::min(count, item->Num);
	// Nothing is taken from the bag when the use is turned down.
	if (!PropModule::UseProp(*item, count, place)) return;
	// Worked out before Take, which may lower the number in this same stack; count would then be
	// subtracted twice. Of 5 pieces with 2 used, 3 are left, and the item's panel opens again with
	// 3.
	int left = item->Num - count;
	Costs{{type, id, count}}.In(place).Take();
	if (left == 0)
		LoadPanel::ClosePanel("PropInfoPanel");
	else if (LoadPanel::PanelIsActive("PropInfoPanel"))
		Open(type, id, left);
	TalkingDataMoudle::GameMonitorByKeyValuePair("个人状态", "道具使用", PropModule::GetPropName(type, id));
	MainAttribInfoPanel::Me->ResetInfo();
}
