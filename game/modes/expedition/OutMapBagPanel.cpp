/*
 * Shows the hero with what he wears beside the bag of the running expedition, and carries out what
 * the player does with either. It works directly on the bag in OutMapSystem and on the worn pieces
 * in HeroInfo, then redraws the sides concerned. A tap stores its target, operationProp for an
 * item and ClickEquipIndex for a worn piece, and the pop-up's buttons act on that later. The bag
 * state must be set before the first frame, which reads it once for the tabs.
 */
#include "game/modes/expedition/OutMapBagPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/items/ItemProtection.h"
#include "game/items/Items.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/items/sheet/HeroViews.h"
#include "game/items/using/HeartFood.h"
#include "game/modes/expedition/BagShelf.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/pets/house/BuddyCabinListPanel.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/units/hero/BagEquipListPanel.h"
#include "game/world/elements/notices/NoticWidgetPanel.h"
#include "tables/click_part_def.h"
#include "tables/equipment_def.h"

#include <algorithm>

COMPONENT_NAME(OutMapBagPanel)
SCREEN(OutMapBagPanel, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}})

namespace {

enum : int { AttributesTab = 94 };
// The numbers are also the names of the tab nodes, such as "Tag/1".
enum Pages : int { BagPage = 1, AttributesPage };
// Places 0 to 6 hold equipment and index the worn pieces; 7 is the pet and must not be used as
// such an index.
constexpr int PetPlace = 7;
constexpr ItemKind Notice{PropType::Riddle, 57};

OutBackpack &Carried() { return OutMapSystem::Instance->outBackpack; }

/// What is thrown on the map itself is not worn.
bool HasPiece(int equipType) {
	// Equipment without a row in the table does not count as a piece of any type.
	return std::ranges::any_of(Carried().propList, [equipType](const auto &prop) {
		auto *piece = prop->Type == PropType::Equipment ? CSV::equipment_def::Find(prop->ID) : nullptr;
		return piece && piece->equip_type() == equipType && piece->map_attack() == 0;
	});
}

/// Nothing worn out or used up stays in the bag or on the hero.
void CheckProp() {
	// Equipment is judged by its durability and everything else by its number: an axe with
	// durability 0 goes even if its number is 1.
	std::erase_if(Carried().propList, [](const auto &prop) {
		return (prop->Type == PropType::Equipment ? prop->Durable : prop->Num) <= 0;
	});
	// Taken by reference, so that the worn place itself is emptied. An ID of 0 marks a place that
	// is empty already.
	for (PropInfo &piece : HeroInfo::EquipArray())
		if (piece.ID != 0 && piece.Durable < 1) piece = {};
	// Comes after the loop, so that the attributes no longer count the pieces just removed.
	Hero::UpdateCacheHeroEquipAttribute();
}

void ClosePopUps() {
	LoadPanel::ClosePanel("PropInfoPanel");
	LoadPanel::ClosePanel("BagEquipListPanel");
}

} // namespace

void OutMapBagPanel::Created() {
	shelf = Find<BagShelf>("Right/Shelf");
	shelf->tapped = [this](const auto &item) { OnClickPropItem(item); };
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	for (int page : {BagPage, AttributesPage}) {
		std::string tab = Format("Tag/{0}", page);
		SetText(tab + "/Text", Word(page == BagPage ? Words::Bag : AttributesTab));
		OnClick(tab, [=, this] { ShowPage(page); });
	}
	for (int place = 0; place < PetPlace; place++)
		OnClick(Format("Left/EquipList/{0}", place), [=, this] { OnClickEquipIcon(place); });
	OnClick(Format("Left/EquipList/{0}", PetPlace), &OutMapBagPanel::OnClickPet);
}

void OutMapBagPanel::FirstFrame() {
	Uncovered::screens->Add(*this, [this] { // what he was working at has worn his tool, and brought something
		InitLeft();
		InitRight();
	});
	// Before anything is drawn, so that worn-out things never appear.
	CheckProp();
	// Done here and not in Created, because the opener sets the state only after the panel has
	// been opened.
	shelf->ShowTabs(bagState == BeforeFight);
	InitLeft();
	ShowPage(BagPage);
}

/// He grows hungry, and his torch burns out.
void OutMapBagPanel::Frame() {
	// Only the hero's side is refreshed in each frame; the shelf is redrawn when something in the
	// bag changes.
	HeroViews::ShowVitals(At("Left/Attrib"));
	HeroViews::ShowWorn(At("Left/EquipList"), HasPiece);
}

void OutMapBagPanel::ShowPage(int page) {
	for (int tab : {BagPage, AttributesPage}) ShowAsTab(At(Format("Tag/{0}", tab)), tab == page);
	At("Right")->Show(page == BagPage);
	At("Right2")->Show(page == AttributesPage);
	// Must follow the switching above, since InitRight builds the attributes only while their page
	// is shown.
	InitRight();
}

// The hero

void OutMapBagPanel::InitLeft() {
	InitEquip();
	HeroViews::ShowVitals(At("Left/Attrib"));
}

void OutMapBagPanel::InitEquip() {
	Find<Image>("Left/Image")->sprite = SkinInfo::HeroPicture();
	HeroViews::ShowWorn(At("Left/EquipList"), HasPiece);
	auto pet = PetData::GetFightPet(OperationPlace::NewMap);
	PlayerData::GetHero()->pet = pet && pet->ID != 0 ? *pet : Pet();
	if (!pet || pet->ID == 0) { // nobody is chosen out here: the first who has come along stands for all
		const auto &pets = Carried().petList;
		// Of three pets with health 0, 40 and 80, the second is shown. If nobody qualifies, the
		// picture is hidden.
		auto first = std::ranges::find_if(pets, [](const auto &one) { return one->ID != 0 && one->Hp > 0; });
		if (first != pets.end()) pet = *first;
	}
	NodeRef place = At(Format("Left/EquipList/{0}", PetPlace));
	HeroViews::ShowPet(place, pet, false);
	place->Find<Text>("Durability")->text = ""; // nor does anybody eat
	place->At("Image")->Show(pet && pet->ID != 0);
}

void OutMapBagPanel::OnClickPet() {
	if (auto pets = Open<BuddyCabinListPanel>()) pets->Init(IntoBuddyCabinListPanelType::新副本, 0);
}

void OutMapBagPanel::OnClickEquipIcon(int place) {
	const PropInfo &piece = HeroInfo::EquipArray()[size_t(place)];
	if (piece.ID == 0) {
		// The list counts from 1 where the places count from 0: place 0 asks for 1.
		if (auto list = Open<BagEquipListPanel>()) list->Init(place + 1, OperationPlace::NewMap);
		return;
	}
	// The pop-up's callback brings only a number, so the place has to be remembered here for
	// UnLoadEquip.
	ClickEquipIndex = place;
	// Handed over as the sell action: for a worn piece that button takes it off.
	auto takeOff = [self = Ref(this)](int) {
		if (self) self->UnLoadEquip();
	};
	if (auto info = Open<PropInfoPanel>())
		info->Init({.type = piece.Type,
		            .id = piece.ID,
		            .num = 1,
		            .inBag = true,
		            .equipped = true,
		            .place = OperationPlace::NewMap,
		            .sell = takeOff});
}

void OutMapBagPanel::UnLoadEquip() {
	// Still -1 as long as no worn piece has been tapped.
	if (ClickEquipIndex < 0) return;
	PropModule::UnloadEquip(ClickEquipIndex, OperationPlace::NewMap);
	InitLeft();
	InitRight();
}

// The page beside him

/// What he wears changes his attributes, too.
void OutMapBagPanel::InitRight() {
	if (At("Right2")->Shown()) HeroViews::ShowAttributes(At("Right2/Scroll View/Viewport/Content"));
	SetText("Right/T1", Word(Words::InTheBag));
	SetText("Right/Weight", WeightOf(Carried()));
	// Filled even while the other page is in front, so it is up to date when the player turns
	// back.
	shelf->Show(Carried().propList);
}

void OutMapBagPanel::SetClickBagPropIndex(int index) {
	const auto &props = Carried().propList;
	// A negative index becomes a huge unsigned one, so -1 clears the choice just as an index past
	// the end does.
	operationProp = size_t(index) < props.size() ? props[size_t(index)] : nullptr;
}

void OutMapBagPanel::OnClickPropItem(const std::shared_ptr<PropInfo> &item) {
	operationProp = item;
	// The notice opens its text in place of the usual pop-up. Without its row in the table nothing
	// opens at all.
	if (ItemKind{item->Type, item->ID} == Notice) {
		auto *row = CSV::click_part_def::Find(1);
		if (auto notice = row ? Open<NoticWidgetPanel>() : Ref<NoticWidgetPanel>())
			notice->Init(DescFormat::GetDesc(row->icon_content()), {});
		return;
	}
	// Turns a method into a button's action that does nothing once the panel is gone.
	auto bound = [this](void (OutMapBagPanel::*act)(int)) {
		return [self = Ref(this), act](int count) {
			if (self) ((*self).*act)(count);
		};
	};
	if (auto info = Open<PropInfoPanel>())
		info->Init({.type = item->Type,
		            .id = item->ID,
		            .num = item->Num,
		            .inBag = true,
		            .place = OperationPlace::NewMap,
		            .sell = bound(&OutMapBagPanel::SellProp),
		            .use = bound(&OutMapBagPanel::UseProp)});
}

void OutMapBagPanel::SellProp(int Num) {
	constexpr int Gone = 9101;
	// Taking the item out of the field means that a second call finds nothing to throw away.
	auto item = std::exchange(operationProp, nullptr);
	// Closed before the question opens, and also when there is no item.
	ClosePopUps();
	if (!item) return;
	// What may be lost goes without a question; for the rest ThrowAway waits for the player's
	// consent.
	if (ItemProtection::CanBeLost(item->Type, item->ID)) return ThrowAway(item, Num);
	if (auto question = Open<SmallHintPanel>())
		question->Init(Word(Words::Note), Format(Word(Gone), PropModule::GetPropName(item->Type, item->ID)),
		               [=, self = Ref(this)] {
			               if (self) self->ThrowAway(item, Num);
		               });
}

void OutMapBagPanel::ThrowAway(const std::shared_ptr<PropInfo> &item, int count) {
	Carried().DeleteProp(item, count);
	InitEquip();
	InitRight();
}

void OutMapBagPanel::UseProp(int Num) {
	// Compares the pointers, so another item of the same kind does not count, and neither does an
	// empty choice.
	if (std::ranges::count(Carried().propList, operationProp)) { // he may have put it on meanwhile
		auto item = operationProp;
		// Leaves before the pop-ups are closed, so the item stays open under the message.
		if (HeartFood::Is(item->Type, item->ID) && HeartFood::WasEatenToday(item->ID))
			return Toast(Words::EnoughForToday);
		auto *piece = item->Type == PropType::Equipment ? CSV::equipment_def::Find(item->ID) : nullptr;
		bool isThrown = piece && piece->map_attack() == 1; // such a thing is used on the map itself
		// Taken from the bag only after the use has succeeded; a refused one costs nothing. The
		// local pointer keeps the item alive even if the choice changes meanwhile.
		if (!isThrown && PropModule::UseProp(*item, Num, OperationPlace::NewMap)) {
			Carried().DeleteProp(item, Num);
			InitLeft();
			InitRight();
		}
	}
	ClosePopUps();
}
