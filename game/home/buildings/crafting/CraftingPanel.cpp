/*
 * Runs a workshop's screen, for a building of the home or for a device on the map: it lists
 * recipes, shows what the chosen one takes, and makes it. ClickPropID is the shared state. The
 * list on the left may set it and the right side looks it up through Chosen(), so the left is
 * filled first. The same obstacle tests put the locks in the list and are run again on a tap, when
 * the first that applies is told to the player and nothing is made.
 */
#include "game/home/buildings/crafting/CraftingPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Countdown.h"
#include "game/home/AttributeNames.h"
#include "game/home/buildings/BuildingWork.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/home/buildings/crafting/MakeProp.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/CostLine.h"
#include "game/items/using/FunctionPropManager.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/Aids.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/CountControl.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/Attributes.h"
#include "game/world/clock/UpdateChains.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/guide/GuidePanel.h"
#include "tables/device_def.h"

namespace {

enum {
	MaterialsTitle = 135,
	Takes = 136,
	Make = 137,
	RaiseBuildingFirst = 332,
	PlanNotBought = 379,
	TooWeak = 656,
	EnoughForToday = 2125,
	EnoughForThisWeek = 2126,
	LeftToday = 2127,
	LeftThisWeek = 2128,
	LimitReached = 2132,
	TooHeavy = 2670,
	LeftToCarry = 2986,
	Needs = 9303,
};

void Offer(AdvertisementType help) {
	if (auto offer = Open<AdFunctionPanel>()) offer->Init(help);
}

std::string LimitLine(const Recipe &recipe) {
	// No value means that the recipe has no limit, and then no line is shown.
	auto left = recipe.Left();
	if (!left) return "";
	int line = recipe->limit_type() == Recipe::Daily    ? LeftToday
	           : recipe->limit_type() == Recipe::Weekly ? LeftThisWeek
	                                                    : LeftToCarry;
	return Format("{0}{1}/{2}", Word(line), *left, recipe->limit_times());
}

/// How often it can still be made, and how long the metronome that doubles it still works.
std::string TimesText(int id, OperationPlace place) {
	constexpr int Metronome = 14001;
	auto *row = CSV::device_make::Find(id);
	std::string limit = row ? LimitLine(Recipe(*row, place)) : "";
	double left = FunctionPropManager::SecondsLeft(Metronome);
	// Without a running metronome the limit stands alone; without a limit the metronome's line
	// comes without an empty one above it.
	if (left <= 0) return limit;
	return limit + (limit.empty() ? "" : "\n") + PropModule::GetPropName(PropType::Aid, Metronome) +
	       Word(Words::Colon) + Countdown(left);
}

/// What it is made of leaves the bag: a full one gets no heavier by roasting meat that lies in it.
bool IsTooHeavy(const Recipe &recipe, int units) {
	// Two products of 0.5 add 1.0; if their materials weigh 1.6 together, the result is -0.6 and
	// the bag gets lighter.
	float added = PropModule::GetPropWeight(recipe->disp_type(), recipe->disp_id()) * float(units);
	for (const Cost &material : recipe.Materials(units))
		added -= PropModule::GetPropWeight(material.type, material.id) * float(material.count);
	return !OutMapSystem::Instance->outBackpack.CanCarry(added);
}

} // namespace

SCREEN(CraftingPanel, .parts = {{"Center/Left", Screen::Guided}})

void CraftingPanel::Created() {
	BuildingPanel::Created();
	list = At("Center/Left/Scroll View/Viewport/Content");
	SetText("Center/Right/Material/Text", Word(MaterialsTitle));
	OnClick("Center/Right/Button", &CraftingPanel::OnClickMake);
	count = Find<CountControl>("Center/Right/SetNum");
	// The materials, the strength and the button depend on the count, so they are shown anew when
	// it changes.
	count->changed.Add([this](int) { ShowMaterials(); });
	// The tutorial makes one: more would eat up what its bed is to be built of.
	count->SetRange(1, [this] { return Chosen() && !GuidePanel::Me ? Chosen()->GetMakeMaxCount() : 1; });
	Aids::given->Add(*this, [this](AdvertisementType) { UpdateLeftAttrib(); });
	UpdateChains::dateChanged->Add(*this, [this] { ShowMaterials(); }); // some can be made a few times a day
	PurchaseDropModule::delivered->Add(*this, [this](int, int) {
		if (!Chosen()) return; // some plans are bought
		// A bought plan can lift a lock, which changes both the marks and the order of the list,
		// so it is built again and not just the right side.
		InitCenter_Left();
		ShowMaterials();
	});
}

std::optional<Recipe> CraftingPanel::Chosen() const {
	// Looked up anew each time, so callers have to be ready for nothing being chosen. Before a
	// workshop or a device is set there is no recipe, whatever ClickPropID says.
	auto *row = ThisBuild || IsOnMap() ? CSV::device_make::Find(ClickPropID) : nullptr;
	return row ? std::optional(Recipe(*row, place)) : std::nullopt;
}

bool CraftingPanel::ShowWorkshop(FunctionBuild *build) {
	constexpr int AtHome = 10100;
	if (build != ThisBuild.get()) { // a tab or a link has led to another workshop
		// Lets InitCenter_Left pick a first recipe from the new list. When the same building is
		// shown again, the player's choice stays.
		ClickPropID = 0;
		Find<Scroll>("Center/Left/Scroll View")->SetPosition({0, 1});
	}
	if (!ShowBuilding(build)) return false;
	// A fire out there cooks with what lies at home, not with what he carries.
	if (ElementBag::LeavesBackpackAtHome())
		SetText("Title", Format(Word(AtHome), DescFormat::GetDesc(Device().device_name())));
	InitCenter_Left();
	InitCenter_Right();
	return true;
}

void CraftingPanel::ShowDevice(int makeDevice, const std::string &name) {
	// Recipes() reads the device and Chosen() the place, so both are set before the two halves are
	// filled.
	place = OperationPlace::NewMap;
	device = makeDevice;
	ClickPropID = 0;
	for (const char *ofBuilding : {"Top", "NoBuild"}) At(ofBuilding)->Show(false);
	SetText("Title", name);
	InitCenter_Left();
	InitCenter_Right();
}

std::vector<Recipe> CraftingPanel::Recipes() const {
	// At home the list comes from the building, so ThisBuild has to be set by then; on the map the
	// device's number is enough.
	auto recipes = IsOnMap() ? Recipe::ListedAt(device) : Recipe::ListedAt(*ThisBuild);
	std::erase_if(recipes, [this](const Recipe &recipe) { return !IsListed(recipe); });
	return recipes;
}

// The list

/// Whether it is listed with a lock.
bool CraftingPanel::IsHeldBack(const Recipe &recipe) const {
	return std::ranges::any_of(Obstacles(), [&](Obstacle obstacle) {
		// Only these three put a lock on an entry, and only if Obstacles() names them here.
		// Missing materials or strength leave it open, and are told on a tap.
		bool isLock = obstacle == Obstacle::Locked || obstacle == Obstacle::Level || obstacle == Obstacle::Right;
		return isLock && StandsInTheWay(obstacle, recipe);
	});
}

void CraftingPanel::InitCenter_Left() {
	std::vector<Recipe> recipes = Recipes();
	// The first that suits stays chosen, because ClickPropID is no longer 0 after it. This runs
	// before the sorting below, so the order of Recipes() decides, not the one on the screen.
	for (const Recipe &recipe : recipes)
		if (ClickPropID == 0 && SuitsAsFirst(recipe)) ClickPropID = recipe->id();
	// Moves the locked ones to the end and keeps the order within both groups: locked 1, open 2,
	// open 3 become 2, 3, 1.
	std::ranges::stable_partition(recipes, [this](const Recipe &recipe) { return !IsHeldBack(recipe); });
	Util::RemoveChildren(list);
	for (const Recipe &recipe : recipes) AddEntry(recipe);
}

/// All levels of a defence have one name and one picture.
static std::string NameInList(const Recipe &recipe) {
	int type = recipe->disp_type(), id = recipe->disp_id();
	// Things that are not buildings count as level 1, and level 1 is not written behind the name.
	int level = PropType::IsBuilding(type) ? PropModule::GetPropLv(type, id) : 1;
	return PropModule::GetPropName(type, id) + (level > 1 ? Format(Word(Words::LevelAndMore), level, "") : "");
}

void CraftingPanel::AddEntry(const Recipe &recipe) {
	int id = recipe->id();
	// On the map there is no building to compare with, so nothing is marked as above its level.
	bool isHeldBack = IsHeldBack(recipe), isAbove = ThisBuild && recipe.IsAbove(*ThisBuild);
	NodeRef entry = Util::CloneObj(At("Center/Left/Item"), list);
	// OnClickPropIcon finds the chosen entry again by this name.
	entry->name = AsText(id);
	entry->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(recipe->disp_type(), recipe->disp_id(), -1);
	entry->Find<Text>("Name")->text = NameInList(recipe);
	entry->Find<Text>("Text")->text = isHeldBack ? DescFormat::GetDesc(recipe->lock_tips()) : "";
	entry->At("Text")->Show(isHeldBack);
	entry->At("Image")->Show(isHeldBack);
	entry->At("Image/Level")->Show(isAbove);
	entry->At("Click")->Show(id == ClickPropID);
	// Keeps the id and not the recipe, which belongs to the list that InitCenter_Left drops when
	// it returns.
	entry->Get<Button>()->click.Add([this, id] { OnClickPropIcon(id); });
}

void CraftingPanel::OnClickPropIcon(int id) {
	// Set before the count goes back to 1, because the upper end of the count's range is asked
	// from Chosen().
	ClickPropID = id;
	for (const NodeRef &entry : list->Children()) entry->At("Click")->Show(entry->name == AsText(id));
	count->Set(1);
	InitCenter_Right();
}

// The chosen recipe

void CraftingPanel::InitCenter_Right() {
	auto recipe = Chosen();
	At("Center/Right")->Show(recipe.has_value());
	if (!recipe) return;
	ShowProduct(*recipe);
	InitMakeMaterial(*recipe);
}

void CraftingPanel::ShowMaterials() {
	// A device on the map has no strip to refresh.
	if (ThisBuild) InitTop();
	if (auto recipe = Chosen()) InitMakeMaterial(*recipe);
}

/// "Needs: Vigour 4  Food 2", without what it does not take. At home they only have to be there.
std::string CraftingPanel::StrengthText(int vigour, int food) const {
	std::vector<std::string> parts;
	if (vigour > 0) parts.push_back(AttributeName(Attributes::Vigour) + " " + AsText(vigour));
	if (food > 0) parts.push_back(AttributeName(Attributes::Food) + " " + AsText(food));
	return parts.empty() ? "" : Word(IsOnMap() ? Takes : Needs) + Word(Words::Colon) + Join(parts, "  ");
}

void CraftingPanel::InitMakeMaterial(const Recipe &recipe) {
	int units = count->Count();
	Find<CostList>("Center/Right/Material")->Show(recipe.Materials(units));
	SetText("Center/Right/Material/use", StrengthText(recipe.Vigour(units), recipe.Food(units)));
	// The text is made again later, so the function holds copies of the id and the place and looks
	// the row up itself; the recipe passed in may be gone by then.
	Uncovered::Keep(Find<Text>("Center/Right/Times"),
	                [id = recipe->id(), place = place] { return TimesText(id, place); });
	// Asks about a single piece, not the chosen count: the button says that the limit is reached
	// only when not even one more can be made.
	bool isLeft = recipe.IsWithinLimit(1),
	     stands = IsOnMap() || (ThisBuild->IsBuild && ThisBuild->Durable > 0 && !IsWorking());
	// Missing materials, strength or room in the bag do not dull the button, so that a tap can
	// explain what is wrong.
	ShowAsReady(At("Center/Right/Button"), stands && isLeft && !IsHeldBack(recipe));
	SetText("Center/Right/Button/Text", Word(isLeft ? Make : LimitReached));
}

void CraftingPanel::UpdateLeftAttrib() {
	ShowMaterials();
	// Runs after an aid was given. If the vigour still does not suffice for one piece, the aid
	// against that is offered again.
	if (auto recipe = Chosen(); recipe && recipe->LacksVigour(1)) Offer(AdvertisementType::精神不足);
}

// Making

bool CraftingPanel::StandsInTheWay(Obstacle obstacle, const Recipe &recipe) const {
	int units = count->Count();
	switch (obstacle) {
	// This case, WornOut and Level read ThisBuild, so Obstacles() may name them only where there
	// is a building.
	case Obstacle::Unbuilt: return !ThisBuild->IsBuild;
	case Obstacle::WornOut: return ThisBuild->Durable < 1;
	case Obstacle::Locked: return !recipe.IsUnlocked();
	case Obstacle::Level: return recipe.IsAbove(*ThisBuild);
	// Strength, limit, weight and materials are judged for the chosen count, so a recipe that can
	// be made once may still be refused for five.
	case Obstacle::Strength: return recipe.LacksFood(units) || recipe.LacksVigour(units);
	case Obstacle::Limit: return !recipe.IsWithinLimit(units);
	case Obstacle::Weight: return IsTooHeavy(recipe, units);
	case Obstacle::Materials: return !recipe.Materials(units).AreMet();
	case Obstacle::Right: return recipe.LacksRight();
	}
	return false;
}

void CraftingPanel::Refuse(Obstacle obstacle, const Recipe &recipe) const {
	switch (obstacle) {
	case Obstacle::Unbuilt: return Toast(NotBuilt);
	case Obstacle::WornOut: return Toast(BuildingWork::WornOut);
	// On the map this is the same text that the list shows beside the lock.
	case Obstacle::Locked: return Toast(DescFormat::GetDesc(IsOnMap() ? recipe->lock_tips() : recipe->lock_desc()));
	case Obstacle::Level: return Toast(RaiseBuildingFirst);
	case Obstacle::Strength:
		// Help is offered only at home, and for food first when both are lacking. The text follows
		// in either case.
		if (!IsOnMap())
			Offer(recipe.LacksFood(count->Count()) ? AdvertisementType::饱食不足 : AdvertisementType::精神不足);
		return Toast(TooWeak);
	case Obstacle::Limit:
		// What is limited by the number in the bag has neither a day nor a week to wait for, so on
		// the map it gets the general text.
		if (IsOnMap() && recipe->limit_type() == Recipe::InBag) return Toast(LimitReached);
		return Toast(recipe->limit_type() == Recipe::Daily ? EnoughForToday : EnoughForThisWeek);
	case Obstacle::Weight: return Toast(TooHeavy);
	case Obstacle::Materials: return Toast(Costs::NotEnough);
	case Obstacle::Right: return Toast(PlanNotBought);
	}
}

void CraftingPanel::OnClickMake() {
	auto recipe = Chosen();
	// The recipe is tested first, so a tap with nothing chosen does not use up the one question
	// that Accepts() allows.
	if (!recipe || !Accepts()) return;
	count->Set(count->CountInRange()); // he has grown hungrier since he chose the most
	// The order of Obstacles() decides which reason is told when several apply. The tests and
	// Refuse both read the count, so it has to be settled before this loop.
	for (Obstacle obstacle : Obstacles())
		if (StandsInTheWay(obstacle, *recipe)) return Refuse(obstacle, *recipe);
	MakeProp::ToMakeProp(ClickPropID, count->Count(), place);
	count->Set(count->CountInRange()); // of what is left
	ShowMaterials();
}
