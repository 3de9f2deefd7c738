/*
 * Lists the pets that suit the entry by which the player came, and shows the chosen one with the
 * actions allowed there. Init sets the entry and the place, then Redraw runs InitLeft, which
 * filters the pets and settles who is chosen, and InitRight, which draws the details, buttons and
 * labels. A tap on the grid changes chosen and needs only InitRight. Actions that alter who is
 * listed end in Redraw or close the panel; gotoPet carries a wish for the next choice into
 * InitLeft.
 */
#include "game/pets/house/BuddyCabinListPanel.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/items/PropModule.h"
#include "game/items/dialogs/SmallHintWithIconPanel.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/items/sheet/PlayerInfoPanel.h"
#include "game/items/warehouse/PetWarehousePanel.h"
#include "game/modes/expedition/OutMapBagPanel.h"
#include "game/modes/expedition/causeway/CausewayVisit.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/pets/PetLeaving.h"
#include "game/pets/PetOrder.h"
#include "game/pets/PetWorth.h"
#include "game/pets/growth/AwakenPanel.h"
#include "game/pets/growth/PetFeedPanel.h"
#include "game/pets/growth/PetFeeding.h"
#include "game/pets/growth/advance/BuddyCabinAddStarPanel.h"
#include "game/pets/growth/advance/BuddyCabinAdvancePanel.h"
#include "game/pets/growth/advance/PetAdvance.h"
#include "game/pets/growth/awakening/AwakenPlans.h"
#include "game/pets/growth/levelup/BuddyCabinStrengthenPanel.h"
#include "game/pets/house/PetDetails.h"
#include "game/pets/house/assist/BuddyCabinFormUpPanel.h"
#include "game/pets/house/level/BuddyCabinHousePanel.h"
#include "game/pets/lineups/PetDuty.h"
#include "game/pets/widgets/PetGrid.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/PetData.h"
#include "game/world/mainscreen/MainPanel.h"
#include "tables/game_para.h"
#include "tables/pet_def.h"

COMPONENT_NAME(BuddyCabinListPanel)
SCREEN(BuddyCabinListPanel, .parts = {{"Details/GoToAwaken", Screen::Pausing}}, .hidesHealth = true)

using enum IntoBuddyCabinListPanelType;

namespace {

// Ids of texts.
enum : int {
	TakeAlong = 123,
	Rest = 124,
	NowLocked = 1475,
	NowUnlocked = 1476,
	Fight = 1583,
	LetRest = 1584,
	IsAssisting = 1585,
	IsGuarding = 1586,
	RetreatAll = 2461,
	AllRest = 2462,
	BreakThrough = 3210,
	Assist = 6622,
	NobodyAlong = 8533,
	LeavesLineUps = 13261,
	AllStayAtHome = 16860,
	AllAreBusy = 16861,
	GoHomeForNow = 17601
};

/// Whether a pet in that line-up is listed for an entry.
bool Allows(IntoBuddyCabinListPanelType entry, int lineUp) {
	using enum PetProjectionType;
	auto type = PetProjectionType(lineUp);
	// Such a place rules the pet out for any entry, ahead of the special cases below.
	if (!IsLineUp(lineUp) || type == 模拟挑战) return false;
	if (entry == 野外副本) return false; // of the others only who has nothing to do
	// Relies on the order of the enum: whatever is numbered after 家园防守 counts as a line-up on an
	// exploration map.
	if (type > 家园防守) return true;    // a line-up on an exploration map outlasts the visit, and hides nobody at home
	// Who picks a fighter still sees the present fighters but not the assistants, and the other
	// way round. The remaining entries show both.
	return entry == 伙伴上阵 ? type == 出战 : entry == 伙伴助阵 ? type == 助战 : true;
}

/// A parameter of the game can keep everything but feeding for the time at home.
bool GrowsOnlyAtHome() {
	constexpr int GrowsAnywhere = 112;
	auto *parameter = CSV::game_para::Get(GrowsAnywhere);
	// Only a row that is there and holds 0 restricts growing; without the row, pets grow anywhere.
	return parameter && parameter->para() == 0;
}

bool AnyInLineUps() {
	return std::ranges::any_of(PlayerData::GetPetHouse(),
	                           [](const auto &pet) { return PetWorth::StandsInLineUps(*pet); });
}

/// Those under the list show who is on duty.
void ShowOnOtherScreens() {
	// Me is null for a screen that is not open.
	if (BuddyCabinFormUpPanel::Me) BuddyCabinFormUpPanel::Me->Init();
	if (BuddyCabinHousePanel::Me) BuddyCabinHousePanel::Me->Init();
	if (PlayerInfoPanel::Me) PlayerInfoPanel::Me->InitEquip();
	if (OutMapBagPanel::Me) OutMapBagPanel::Me->InitEquip();
}

} // namespace

void BuddyCabinListPanel::Created() {
	PetData::ClearPetErrorData();
	grid = Find<PetGrid>("Pets");
	// The list stays as it is on a tap, so only the right side is drawn.
	grid->tapped = [this](const auto &pet) {
		chosen = pet;
		InitRight();
	};
	OnClickForPet("Details/Lock", &BuddyCabinListPanel::OnClickLock);
	OnClickForPet("Details/InfoBtn", &BuddyCabinListPanel::OnClickInfoBtn);
	OnClickForPet("Details/FramUp", &BuddyCabinListPanel::OnClickFramUpBtn);
	OnClickForPet("Details/PutInWarehouse", &BuddyCabinListPanel::OnClickPutInWarehouseBtn);
	OnClickForPet("Details/Fight", &BuddyCabinListPanel::OnClickFightBtn);
	OnClickForPet("Details/Strengthen", &BuddyCabinListPanel::OnClickStrengthenBtn);
	OnClickForPet("Details/GoToAwaken", &BuddyCabinListPanel::OnClickGoToAwaken);
	OnClickForPet("Details/Breakthrough", &BuddyCabinListPanel::OnClickBreakthrough);
	OnClickForPet("Details/Advance", &BuddyCabinListPanel::OnClickAdvanceBtn);
	OnClickForPet("Details/AddStar", &BuddyCabinListPanel::OnClickStarBtn);
	OnClickForPet("Details/Feed", &BuddyCabinListPanel::OnClickFeedPet);
	OnClick("Details/True", &BuddyCabinListPanel::OnClose);
	OnClick("OneKeyRetreat", &BuddyCabinListPanel::OnClickOneKeyRetreat);
	OnClick("Warehouse", &BuddyCabinListPanel::OnClickWarehouse);
	OnClick("Ret", &BuddyCabinListPanel::OnClose);
	Uncovered::screens->Add(*this, [this] { Redraw(); });
}

void BuddyCabinListPanel::OnClickForPet(std::string_view path, void (BuddyCabinListPanel::*handler)()) {
	// The one place where chosen is tested before a click is passed on, which is why the handlers
	// bound this way use it without a test of their own.
	OnClick(path, [this, handler] {
		if (chosen) (this->*handler)();
	});
}

void BuddyCabinListPanel::Init(IntoBuddyCabinListPanelType type, int index) {
	// Entry and place come first: the filter, the choice and the buttons all read them.
	buddyCabinListPanelType = type;
	FigntIndex = index;
	// The grid is told which line-ups count as fighting, and the first of them depends on the
	// entry.
	grid->fighting = {Fighting(), PetProjectionType::新副本秋天, PetProjectionType::新副本沼泽};
	At("OneKeyRetreat")->Show(type != 新副本);
	At("Warehouse")->Show(type == 点击图标);
	Redraw();
}

bool BuddyCabinListPanel::IsOneOf(std::initializer_list<Entry> entries) const {
	return Util::ArrayContain(entries, buddyCabinListPanelType);
}

PetProjectionType BuddyCabinListPanel::Fighting() const {
	// The causeway visit has a line-up of its own.
	return IsOneOf({新副本}) ? PetProjectionType::新副本出战 : PetProjectionType::出战;
}

// What is shown

void BuddyCabinListPanel::Redraw() {
	InitLeft();
	InitRight();
}

bool BuddyCabinListPanel::IsListed(const Pet &pet) const {
	// A pet without a row could not be drawn. Those that stay at home can neither fight nor
	// assist, so they are left out when a place is to be filled.
	if (!CSV::pet_def::Find(pet.ID) || (IsOneOf({伙伴上阵, 伙伴助阵}) && PetDuty::StaysAtHome(pet))) return false;
	if (IsOneOf({新副本}) && pet.Hp <= 0) return false; // who fell is out of this visit
	// Has to come before the test of all places, since Allows refuses every line-up for this
	// entry.
	if (IsOneOf({野外副本}) && PetDuty::Serves(pet, PetProjectionType::外出布阵)) return true; // whatever else it does
	// One forbidden place is enough to hide a pet. Without any place the test holds, so an idle
	// pet is listed.
	return std::ranges::all_of(*pet.ProjectionDataDic,
	                           [&](const auto &place) { return Allows(buddyCabinListPanelType, ToInt(place.first)); });
}

void BuddyCabinListPanel::InitLeft() {
	PetData::ClearPetSameUnitID();
	// A reference to the stored pets, not a copy: the removal and the sorting below change the
	// player's own list.
	auto &pets = IsOneOf({新副本}) ? OutMapSystem::Instance->outBackpack.petList : PlayerData::GetPetHouse();
	// Entries with a negative id go for good, before anything sorts or looks them up.
	std::erase_if(pets, [](const auto &pet) { return pet->ID < 0; });
	PetOrder::ForList(pets);
	// The filter fills a separate list, so pets it hides stay in the house.
	Records<Pet> listed;
	std::ranges::copy_if(pets, std::back_inserter(listed), [&](const auto &pet) { return IsListed(*pet); });
	grid->Show(listed, WhyNone());

	if (Util::ArrayContain(listed, gotoPet)) {
		// Moving empties gotoPet, so the wish is fulfilled once and does not override later
		// choices.
		chosen = std::move(gotoPet);
		grid->Reveal(chosen);
	}
	// The old choice stays while it is listed. Otherwise First decides, unless the list is empty
	// or a wished pet is not listed: then nobody is chosen, and InitRight says so instead of
	// showing somebody else.
	if (!Util::ArrayContain(listed, chosen)) chosen = listed.empty() || gotoPet ? nullptr : First(listed);
}

std::string BuddyCabinListPanel::WhyNone() const {
	// The house is not asked here, as this entry lists the pets brought along.
	if (IsOneOf({新副本})) return Word(NobodyAlong);
	bool allStayAtHome =
	    IsOneOf({伙伴上阵, 伙伴助阵}) &&
	    std::ranges::all_of(PlayerData::GetPetHouse(), [](const auto &pet) { return PetDuty::StaysAtHome(*pet); });
	return PetTexts::WhyNone(allStayAtHome ? AllStayAtHome : AllAreBusy);
}

/// For a place it begins with who stands there, else with somebody free: another would lose his own place by the same
/// tap that fills this one.
std::shared_ptr<Pet> BuddyCabinListPanel::First(const Records<Pet> &listed) const {
	// The list must not be empty; InitLeft calls this only when somebody is listed.
	if (!IsOneOf({伙伴上阵, 伙伴助阵})) return listed.front();
	auto first = std::ranges::find_if(listed, [&](const auto &pet) {
		if (IsOneOf({伙伴上阵})) return PetDuty::Serves(*pet, PetProjectionType::出战);
		const std::string *place = pet->ProjectionDataDic->Find(KeyOf(PetProjectionType::助战));
		// The place is text that begins with its index. The underscore keeps index 1 from matching
		// a pet at "12_".
		return place && place->starts_with(AsText(FigntIndex) + "_");
	});
	// Nobody stands there yet, so a pet without duty is sought. If all are busy, the first of the
	// list has to do.
	if (first == listed.end()) first = std::ranges::find_if(listed, [](auto &pet) { return !PetDuty::IsOnDuty(*pet); });
	return first == listed.end() ? listed.front() : *first;
}

void BuddyCabinListPanel::InitRight() {
	// The cell of the chosen pet is drawn again, since its level, lock or duty may have changed.
	grid->Refresh(chosen);
	grid->Select({chosen});
	At("Details")->Show(bool(chosen));
	ShowAsReady(At("OneKeyRetreat"), AnyInLineUps());
	// Shown only when a wished pet was not found; for an empty list the grid has its own text.
	SetText("Null", chosen || !gotoPet ? "" : Word(PetWords::NoneChosen));
	// Everything below dereferences the chosen pet.
	if (!chosen) return;
	Find<PetDetails>("Details")->Show(chosen, Fighting());
	// Who comes along there has eaten before, and a home guard never comes along.
	At("Details/Hunger")->Show(!IsOneOf({野外副本, 新副本}) && !PetDuty::StaysAtHome(*chosen));
	SetBtn();
	SetDutyLabels();
}

void BuddyCabinListPanel::SetBtn() {
	// Holds when the parameter limits growing to the home and the player is not there: either the
	// entry is 野外副本, or neither of the two home panels is active.
	bool isKeptFromGrowing =
	    GrowsOnlyAtHome() && (IsOneOf({野外副本}) || !LoadPanel::PanelIsActive(2, {"HomeFunctionPanel", "HomePanel"}));
	bool grows = IsOneOf({点击图标, 背包跳转}) && !isKeptFromGrowing;
	// Decides between three buttons that exclude each other: below the cap it levels up, at the
	// cap it awakens, and when fully awake it breaks through, once. After that, a pet at its cap
	// has none of them.
	bool isAtCap = PetLevelUp::IsAtCap(*chosen), isAwake = chosen->awakenLv >= AwakenPlans::Full;
	At("Details/Strengthen")->Show(grows && !isAtCap);
	At("Details/GoToAwaken")->Show(grows && isAtCap && !isAwake);
	At("Details/Breakthrough")->Show(grows && isAtCap && isAwake && chosen->BreakthroughTimes == 0);
	At("Details/Advance")->Show(grows);
	// The button stays at the limit but no longer looks ready; OnClickAdvanceBtn then tells why.
	ShowAsReady(At("Details/Advance"), !PetAdvance::IsAtLimit(*chosen));
	At("Details/AddStar")->Show(grows);
	// Feeding escapes the limit to the home. While growing is kept back it is offered for every
	// entry but 野外副本; otherwise it goes with the other ways to grow.
	At("Details/Feed")->Show(isKeptFromGrowing ? !IsOneOf({野外副本}) : grows);
	// A refusal of 0 means that the pet may eat.
	ShowAsReady(At("Details/Feed"), !PetFeeding::Refusal(*chosen));
	// Not on the causeway: only those fight there who came along from home.
	At("Details/Fight")->Show(IsOneOf({伙伴上阵, 伙伴助阵}) && !isKeptFromGrowing);
	At("Details/FramUp")->Show(IsOneOf({点击图标, 查看属性, 背包跳转}));
	At("Details/True")->Show(IsOneOf({查看属性}));
	At("Details/PutInWarehouse")->Show(IsOneOf({点击图标}));
}

void BuddyCabinListPanel::SetDutyLabels() {
	bool fights = PetDuty::Serves(*chosen, Fighting()), assists = PetDuty::Serves(*chosen, PetProjectionType::助战);
	bool guards = PetDuty::Serves(*chosen, PetProjectionType::家园防守);
	// Who already serves is offered rest, whichever of the two line-ups it serves in.
	SetText("Details/Fight/Text", Word(fights || assists ? Rest : IsOneOf({伙伴助阵}) ? Assist : TakeAlong));
	// The first duty that applies names the button: fighting before assisting, assisting before
	// guarding, and the offer to fight when there is none.
	SetText("Details/FramUp/Text", Word(fights ? LetRest : assists ? IsAssisting : guards ? IsGuarding : Fight));
	ShowAsReady(At("Details/FramUp"), PetDuty::MayToggleFighting(*chosen));
}

// Duties

void BuddyCabinListPanel::OnClickFramUpBtn() {
	// The duty changes while the argument is worked out, and its result is the id of the text to
	// show.
	Toast(int(PetDuty::ToggleFighting(*chosen)));
	DutyHasChanged();
}

void BuddyCabinListPanel::OnClickFightBtn() {
	// Only assisting needs the place given to Init.
	Toast(int(IsOneOf({伙伴助阵}) ? PetDuty::PickToAssist(*chosen, FigntIndex) : PetDuty::PickToFight(*chosen)));
	DutyHasChanged();
}

/// A choice that was made for the line-up or the house leads back there.
void BuddyCabinListPanel::DutyHasChanged() {
	// Before the panel may close, so that the screens beneath are up to date when they are seen
	// again.
	ShowOnOtherScreens();
	if (BuddyCabinFormUpPanel::Me || BuddyCabinHousePanel::Me)
		OnClose();
	else
		Redraw();
}

void BuddyCabinListPanel::OnClickOneKeyRetreat() {
	// The button can be tapped while it looks unready, so an idle house gets an explanation here.
	if (!AnyInLineUps()) return Toast(PetTexts::WhyNone(AllRest));
	auto question = Open<SmallHintPanel>();
	if (!question) return;
	// Kept for the answer, so that the text of the question and its effect agree even if the panel
	// has gone.
	bool isOnCauseway = IsOneOf({野外副本});
	std::string text = Word(RetreatAll) + (isOnCauseway ? "\n" + Word(GoHomeForNow) : "");
	question->Init(Word(Words::Note), text, [self = Ref(this), isOnCauseway] {
		PetDuty::RetreatAll();
		if (isOnCauseway) CausewayVisit::SendCompanionsHome();
		ShowOnOtherScreens();
		// The retreat itself does not need the panel, only this redrawing does.
		if (self) self->Redraw();
		Toast(AllRest);
	});
}

// Keeping

void BuddyCabinListPanel::OnClickLock() {
	// The new state is fixed before Change runs. Each record it touches gets the same value, where
	// flipping them one by one could leave them different.
	PetData::Change(*chosen, [isLocked = !chosen->IsLock](Pet &each) { each.IsLock = isLocked; });
	Toast(chosen->IsLock ? NowLocked : NowUnlocked);
	InitRight();
	if (MainPanel::Me) MainPanel::Me->CheckPetAwakenRedPointHint();
}

void BuddyCabinListPanel::OnClickWarehouse() {
	Open<Warehouse::PetWarehousePanel>();
	OnClose();
}

/// Whoever comes back from there has no place in any line-up.
void BuddyCabinListPanel::OnClickPutInWarehouseBtn() {
	if (!PetWorth::StandsInLineUps(*chosen)) return PutInWarehouse();
	if (auto question = Open<SmallHintPanel>())
		question->Init(Word(Words::Note), Format(Word(LeavesLineUps), PetTexts::Name(chosen->ID)),
		               [self = Ref(this), pet = chosen] {
			               // PutInWarehouse takes whoever is chosen at that moment, so the answer
			               // counts only if that is still the pet the question named.
			               if (self && self->chosen == pet) self->PutInWarehouse();
		               });
}

void BuddyCabinListPanel::PutInWarehouse() {
	const Records<Pet> &listed = grid->Pets();
	auto place = std::ranges::find(listed, chosen);
	// Without a place in the list there is no neighbour to go to, and nothing is stored.
	if (place == listed.end()) return;
	// The neighbour is noted while the pet is still listed. Of A, B and C, storing B leads to C,
	// and storing C leads back to B. The only pet of a list leaves no wish, and Redraw then
	// chooses nobody.
	if (listed.size() > 1) gotoPet = place + 1 != listed.end() ? place[1] : place[-1];
	PetLeaving::PutInWarehouse(chosen);
	Redraw();
}

void BuddyCabinListPanel::OnClickInfoBtn() {
	if (auto info = Open<PropInfoPanel>()) info->InitHomePet(chosen);
}

// Growing

void BuddyCabinListPanel::OnClickFeedPet() {
	// A refusal doubles as the id of the text that explains it.
	if (int refusal = PetFeeding::Refusal(*chosen)) return Toast(refusal);
	auto feeding = Open<PetFeedPanel>();
	if (!feeding) return;
	feeding->Init(chosen, [self = Ref(this)] {
		Toast(PetWords::HasEaten);
		// Hunger and the feed button may have changed; the list itself has not.
		if (self) self->InitRight();
	});
}

void BuddyCabinListPanel::OnClickStrengthenBtn() {
	if (PetLevelUp::IsAtCap(*chosen)) return Toast(PetWords::LevelAtCap);
	if (auto levelUp = Open<BuddyCabinStrengthenPanel>()) levelUp->Init(chosen);
}

void BuddyCabinListPanel::OnClickGoToAwaken() {
	// The pet is handed over before the list closes.
	AwakenPanel::OpenFor(chosen);
	OnClose();
}

void BuddyCabinListPanel::OnClickBreakthrough() {
	// A pet that has broken through in the meantime only gets its buttons redrawn.
	if (chosen->BreakthroughTimes != 0) return InitRight();
	auto question = Open<SmallHintWithIconPanel>();
	if (!question) return;
	PropInfo bell{.ID = PetData::breakthroughPropID,
	              .Type = PetData::breakthroughPropType,
	              .Num = PetData::breakthroughPropCount};
	// The pet is held by the answer itself, so a different choice in the meantime does not
	// redirect the bell.
	auto confirmed = [self = Ref(this), pet = chosen] {
		// BreakThrough pays and marks the pet in one step, so its result decides the toast: false
		// leaves the pet as it was.
		Toast(PetLevelUp::BreakThrough(*pet) ? Words::BrokenThrough : Costs::NotEnough);
		if (self) self->InitRight();
	};
	question->Init(Word(Words::Note),
	               Format(Word(BreakThrough), bell.Num, PropModule::GetPropName(bell.Type, bell.ID), PetData::MaxLv),
	               Word(Words::Confirm), Word(Words::Cancel), bell, confirmed, nullptr);
}

void BuddyCabinListPanel::OnClickAdvanceBtn() {
	if (PetAdvance::IsAtLimit(*chosen)) return Toast(PetWords::GrowthAtLimit);
	// The list makes way for this panel, while adding stars leaves it open underneath.
	if (auto advance = Open<BuddyCabinAdvancePanel>()) advance->Init(chosen);
	OnClose();
}

void BuddyCabinListPanel::OnClickStarBtn() {
	if (auto starUp = Open<BuddyCabinAddStarPanel>()) starUp->Init(chosen);
}
