/*
 * Lets the player choose which pets travel, feed the hungry ones and leave, either for the world
 * map or for an expedition map. Init picks between the two by the scenario type and draws at once,
 * so Created must already have found the grid and the search. The slots hold who travels. Whatever
 * changes them or the pets' food leads back to PetFeedCallBack, which rereads the slots and
 * redraws hint, list and places. Leaving checks the food first, and the panel stays open when a
 * check fails.
 */
#include "game/modes/expedition/OutChoosePetPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/config/GamePara.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/modes/expedition/BagShelf.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/expedition/entry/MapEntry.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/pets/PetOrder.h"
#include "game/pets/growth/PetFeedPanel.h"
#include "game/pets/lineups/PetDuty.h"
#include "game/pets/widgets/PetGrid.h"
#include "game/pets/widgets/PetSearch.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/Aids.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/MapJumpModule.h"
#include "tables/pet_def.h"

#include <algorithm>

COMPONENT_NAME(OutChoosePetPanel)
SCREEN(OutChoosePetPanel, .taps = Screen::Guided)

namespace {

// Ids of texts, handed to Word or Toast.
enum : int {
	GoOutNow = 1118,
	Filter = 1452,
	Level = 3264,
	Awakening = 2353,
	WhoComes = 2513,
	SortedBy = 2516,
	HeroNeedsFood = 2517,
	SetOut = 2525,
	HeroIsHungry = 2545,
	PetsEat = 2554,
	HouseIsEmpty = 2555,
	Sort = 2564,
	CompanionIsHungry = 2566,
	FeedItFirst = 2579,
	AllStayAtHome = 16860
};
// Indexed by the panel's Order enum, so both must keep the same sequence: ByAwakening is 2 and
// finds Awakening.
constexpr int OrderNames[] = {Sort, Level, Awakening, Words::Food};
constexpr ItemKind Biscuit{PropType::Material, 10080};

// The callers double this: at a cost of 20 the hero must have 40 to set out.
float FoodOfEntry() { return GamePara(49); }  ///< what an expedition costs the hero
float FoodOfOuting() { return GamePara(54); } ///< what an outing costs each pet

// A pet without a row in the table gets a limit of 0, so its label reads like "15/0" and nothing
// fails.
int FoodLimit(const Pet &pet) {
	auto *species = CSV::pet_def::Find(pet.ID);
	return species ? species->food_load() : 0;
}

// The bound is twice the hero's entry cost, not the limit on the label. At a cost of 20, a pet
// with 39 may still eat and one with 40 may not; the hundredth meal is the last.
bool MayEat(const Pet &pet) {
	constexpr int MostMeals = 100;
	return float(pet.FoodValue) < 2 * FoodOfEntry() && pet.FeedTimes < MostMeals;
}

} // namespace

// Opening

void OutChoosePetPanel::Created() {
	PetData::ClearPetErrorData();
	grid = Find<PetGrid>("Pets");
	grid->dress = [this](NodeRef cell, const auto &pet) { DressCell(cell, pet); };
	// Travellers are listed in the grid too. A tap on one does nothing here; he is taken out by
	// tapping his place.
	grid->tapped = [this](const auto &pet) {
		if (!slots.Travels(*pet)) PetUp(pet);
	};
	search = Find<PetSearch>("SearchUI");
	search->changed.Add([this] { InitPetList(); });
	// Which aid was given does not matter: it may have brought food or a meal, so everything is
	// drawn anew.
	Aids::given->Add(*this, [this](AdvertisementType) { PetFeedCallBack(); });
	Uncovered::screens->Add(*this, [this] { PetFeedCallBack(); });

	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Go", [this] { OnClickGoBtn(); });
	OnClick("Search", [this] { search->Toggle(); });
	OnClick("Order", [this] { At("OrderUI")->Show(!At("OrderUI")->Shown()); });
	OnClick("OrderUI/BG", [this] { At("OrderUI")->Show(false); });
	for (int order : {ByLevel, ByAwakening, ByFood}) {
		SetText(Format("OrderUI/{0}/Text", order), Word(OrderNames[order]));
		OnClick(Format("OrderUI/{0}", order), [=, this] { OnClickOrder(order); });
	}
	SetText("Search/Text", Word(Filter));
	SetText("Title", Word(WhoComes));
}

void OutChoosePetPanel::Init(int map, ScenarioType type) {
	MapID = map;
	scenarioType = type;
	// Replaces the slots made for an outing by default. It has to come before PetFeedCallBack,
	// which reads them.
	slots = TravelSlots(type);
	// Only an outing takes up the saved order; an expedition starts sorted by level. OnClickOrder
	// saves in both cases, so an order chosen before an expedition shows up at the next outing.
	if (!IsExpedition()) OrderID = GameInfoData::Me->goOutConfigurationData->OutPetOrderID;
	SetText("Go/Text", Word(IsExpedition() ? SetOut : GoOutNow));
	ShowOrder();
	PetFeedCallBack();
}

void OutChoosePetPanel::PetFeedCallBack() {
	// Comes first, because all three draws below read the slots.
	slots.Refresh();
	InitTopHint();
	InitPetList();
	InitPetCardSlot();
}

Vec3 OutChoosePetPanel::GetGuidePosition(int) const { return PositionOf(At("Go")); }

void OutChoosePetPanel::InitTopHint() {
	std::string needs =
	    IsExpedition() ? Format(Word(HeroNeedsFood), 2 * FoodOfEntry()) : Format(Word(PetsEat), FoodOfOuting());
	// At an entry cost of 20, a hero with 39 food sees the line in red and one with 40 sees it
	// plain. For an outing it is a plain statement of the price, in red whatever the pets have
	// eaten.
	bool isMet = IsExpedition() && float(Hero::GetHeroFood()) >= 2 * FoodOfEntry();
	SetText("T1", Format("{0}{1}{2}    {3}", PropModule::GetPropName(Biscuit.type, Biscuit.id), Word(Words::Colon),
	                     BackpackModule::GetPropNum(Biscuit), isMet ? needs : InRed(needs)));
	SetText("Weight", IsExpedition() ? WeightOf(OutMapSystem::Instance->outBackpack) : "");
}

// The five places

/// The open ones come first.
void OutChoosePetPanel::InitPetCardSlot() {
	NodeRef row = At("PetSlot");
	for (bool open : {true, false}) {
		for (int place = 0; place < TravelSlots::Count; place++) {
			if (slots.IsOpen(place) != open) continue;
			NodeRef slot = row->At(AsText(place));
			// Each place handled is moved to the end of the row. After the pass for the open ones
			// and the pass for the locked ones, places 0 and 2 open and 1 locked stand as 0, 2, 1.
			// The nodes are found by name, so moving them does not disturb the lookup.
			slot->SetOrder(row->Count() - 1);
			auto cell = slot->Get<PetCell>();
			auto pet = slots.Traveller(place);
			slot->At("Cancel")->Show(pet != nullptr);
			if (pet)
				cell->Show(*pet, grid->fighting);
			else
				cell->ShowOther(LoadSprite::GetCommen(open ? "AddIcon" : "IconLock"), "",
				                Word(open ? Words::PickOne : Words::Locked));
			// The pet and the open state are those of this drawing, so the places must be redrawn
			// after each change to the slots. An open, empty place does not react: it is filled by
			// tapping a pet in the list.
			cell->OnTap([=, this] {
				if (pet)
					OnClickPetSlot(place);
				else if (!open)
					OnClickLockPetSlot(place);
			});
		}
	}
}

void OutChoosePetPanel::OnClickPetSlot(int place) {
	slots.Remove(place);
	PetFeedCallBack();
}

void OutChoosePetPanel::OnClickLockPetSlot(int place) {
	if (slots.IsForSale(place))
		return slots.OfferUnlocking(place, [self = Ref(this)] {
			if (self) self->PetFeedCallBack();
		});
	if (auto hint = Open<ShowHintInfoPanel>()) hint->Init(Word(Words::Unlock), slots.UnlockDesc(place));
}

// The list

/// Those in line-ups come first. Where the player wants no other order, the pet house itself stays in this one.
Records<Pet> OutChoosePetPanel::InOrder() const {
	Records<Pet> &house = PlayerData::GetPetHouse();
	if (OrderID == None) {
		PetOrder::LineUpsFirst(house);
		return house;
	}
	auto value = [this](const std::shared_ptr<Pet> &pet) {
		return OrderID == ByLevel ? pet->StarStrengthenLV : OrderID == ByAwakening ? pet->awakenLv : pet->FoodValue;
	};
	// A copy of the list, so that sorting leaves the house in its own order. The pets themselves
	// are shared.
	Records<Pet> pets = house;
	// Ascending and then reversed gives the highest first, and equals end up in the reverse of
	// their house order: levels 3, 5, 3 of A, B, C become B, C, A.
	std::ranges::stable_sort(pets, {}, value);
	std::ranges::reverse(pets);
	// Has to follow the sorting, which would otherwise scatter the line-ups again.
	PetOrder::LineUpsFirst(pets);
	return pets;
}

void OutChoosePetPanel::InitPetList() {
	Records<Pet> travellers, others;
	// Travellers come from the slots and not from the filtered list, so a search never hides
	// somebody who is coming along.
	for (int place = 0; place < TravelSlots::Count; place++)
		if (auto pet = slots.Traveller(place)) travellers.push_back(pet);
	for (const auto &pet : InOrder())
		if (!slots.Travels(*pet) && !PetDuty::StaysAtHome(*pet) && search->Passes(*pet)) others.push_back(pet);

	Records<Pet> all = travellers;
	all.insert(all.end(), others.begin(), others.end());
	const Records<Pet> &house = PlayerData::GetPetHouse();
	// This is also true for an empty house, which is why emptiness is asked first when the text is
	// chosen.
	bool allStayAtHome = std::ranges::all_of(house, [](const auto &pet) { return PetDuty::StaysAtHome(*pet); });
	grid->Show(std::move(all), Word(house.empty()   ? HouseIsEmpty
	                                : allStayAtHome ? AllStayAtHome
	                                                : int(PetWords::NoneMatches)));
	grid->Select(std::move(travellers));
}

void OutChoosePetPanel::DressCell(NodeRef cell, const std::shared_ptr<Pet> &pet) {
	NodeRef feed = cell->At("Feed");
	feed->Find<Text>("Text")->text = Format("{0}/{1}", pet->FoodValue, FoodLimit(*pet));
	feed->At("Add")->Show(MayEat(*pet));
	feed->Find<Button>("")->usable = MayEat(*pet);
	// Set and not added: a cell is dressed again at each drawing, and only the feeding of its
	// present pet may remain.
	feed->Find<Button>("")->click.Set([=, this] { Feed(pet); });
}

void OutChoosePetPanel::PetUp(const std::shared_ptr<Pet> &pet) {
	constexpr int AllTaken = 13444; // a text
	bool hasRoom = false;
	// A place counts only when it is both unlocked and empty.
	for (int place = 0; place < TravelSlots::Count; place++) hasRoom |= slots.IsOpen(place) && !slots.Traveller(place);
	if (!hasRoom) return Toast(AllTaken);
	// The price of an outing is the measure before an expedition as well. A hungry pet is fed
	// automatically if possible; otherwise it is noted for an offer and stays behind.
	if (float(pet->FoodValue) < FoodOfOuting()) {
		if (!PetData::AutomaticFeedOutPet(pet)) {
			PlayerData::Me->ThisAdvertisementInfo->p = pet; // also if it comes along on outings, with others as hungry
			return Toast(FeedItFirst);
		}
		// The meal may have used up biscuits, so their number is shown again even if Add then
		// refuses the pet.
		InitTopHint();
	}
	if (slots.Add(pet)) PetFeedCallBack();
}

void OutChoosePetPanel::Feed(const std::shared_ptr<Pet> &pet) {
	auto *species = CSV::pet_def::Get(pet->ID);
	if (!species) return;
	// With the species' own food in stock the meal is opened; without it, ways to get some are
	// offered. That second path returns through Aids::given, not through a callback.
	if (BackpackModule::GetPropNum(PropType::Material, species->feed_item()) > 0) {
		if (auto meal = Open<PetFeedPanel>())
			meal->Init(pet, [self = Ref(this)] {
				if (self) self->PetFeedCallBack();
			});
		return;
	}
	AdvertisementInfo &offer = *PlayerData::Me->ThisAdvertisementInfo;
	// Filled in before the panel opens, so that the offer already names its pet.
	offer.p = pet;
	offer.PetType = int(PetProjectionType::外出布阵);
	if (auto ways = Open<AdFunctionPanel>()) ways->Init(AdvertisementType::伙伴口粮不足);
}

void OutChoosePetPanel::ShowOrder() {
	SetText("Order/Text", OrderID < ByLevel ? Word(Sort) : Format(Word(SortedBy), Word(OrderNames[OrderID])));
	for (int order : {ByLevel, ByAwakening, ByFood}) ShowAsTab(At(Format("OrderUI/{0}", order)), order == OrderID);
}

void OutChoosePetPanel::OnClickOrder(int order) {
	// Choosing the current order again switches sorting off: with 2 active, a tap on 2 gives None.
	OrderID = OrderID == order ? None : order;
	GameInfoData::Me->goOutConfigurationData->OutPetOrderID = OrderID;
	ShowOrder();
	InitPetList();
}

// Leaving

void OutChoosePetPanel::OnClickGoBtn() { IsExpedition() ? IntoOutMap() : GoOut(); }

void OutChoosePetPanel::GoOut() {
	for (int place = 0; place < TravelSlots::Count; place++) {
		auto pet = slots.Traveller(place);
		// Stops at the first traveller who is hungry and cannot be fed. Those fed before him keep
		// their meal, and the hint shows what is left.
		if (pet && float(pet->FoodValue) < FoodOfOuting() && !PetData::AutomaticFeedOutPet(pet)) return InitTopHint();
	}
	slots.Refresh();
	const Records<Pet> &pets = slots.Pets();
	// Being fed does not prove that a pet has enough, so the whole company is checked once more
	// before any food is taken.
	if (!NewFightTypeModule::PetFoodIsEnought(pets)) {
		PetFeedCallBack(); // the last feed may have gone without filling them
		return Toast(CompanionIsHungry);
	}
	NewFightTypeModule::UnitStateRecover(pets);
	NewFightTypeModule::DeleteOutPetFood(PetProjectionType::外出布阵);
	NewFightTypeModule::OutPetTalkingData(pets);
	LoadPanel::ClosePanel(node);
	MapJumpModule::MapJump(MapIds::WorldMap, true);
}

void OutChoosePetPanel::IntoOutMap() {
	// Only a check: nothing is deducted here.
	if (float(Hero::GetHeroFood()) < 2 * FoodOfEntry()) {
		Toast(HeroIsHungry);
		if (auto ways = Open<AdFunctionPanel>()) ways->Init(AdvertisementType::饱食不足);
		return;
	}
	slots.Refresh();
	NewFightTypeModule::UnitStateRecover(slots.Pets());
	// When the entry is refused, the panel stays open with the same company.
	if (MapEntry::SetOut(MapID)) LoadPanel::ClosePanel(node);
}
