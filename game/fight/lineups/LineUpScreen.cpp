/*
 * Lets the player arrange a formation by dragging units between a list and the board, and hands
 * the result to a fight. Buttons and drops alter lineUp and then call Changed, where Apply of the
 * concrete screen turns it into fight data, from which board, list and buttons are shown anew.
 * Created binds the controls; Begin comes after the concrete screen has set its options and loaded
 * its places. Once a fight starts, isLeaving holds off further input until the panel closes a
 * frame later.
 */
#include "game/fight/lineups/LineUpScreen.h"

#include "engine/base/Texts.h"
#include "engine/ui/Arrangement.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/engine/NewFightSkillModule.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/NewFightUnitCode.h"
#include "game/fight/engine/records/ShareLeft.h"
#include "game/fight/engine/sides/FightGrid.h"
#include "game/fight/lineups/LineUpSearch.h"
#include "game/fight/lineups/UnitHandle.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/fight/replay/views/FormationBoard.h"
#include "game/fight/replay/views/UnitLooks.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/pets/lineups/PetDuty.h"
#include "game/pets/widgets/PetCell.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/WayOut.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "tables/pet_def.h"
#include "tables/race_def.h"
#include "tables/role_def.h"

#include <algorithm>

namespace {

enum : int {
	FightNow = 268,
	ArrangeForMe = 2280,
	WithdrawAll = 2444,
	RulesTab = 2449,
	RacesTab = 2450,
	CampaignRules = 2451,
	ColumnIsClosed = 2569,
	NobodyElse = 3196,
	AtMostPets = 3436,
	HeroStays = 15801,
	OthersGuard = 17860,
	NoRoomThere = 17861
};
// This table and TabKinds are read with the same tab index, so their order and length must match.
constexpr int TabNames[] = {1179, 766, 765};
constexpr int TabKinds[] = {0, 1, 3}; ///< types of pet_def; 0 stands for all
// The page numbers are also the names of the nodes under RacialRestraintUI/Tag.
constexpr int RulesPage = 1, RacesPage = 2;
constexpr const char *ListContent = "UnitList/Scroll View/Viewport/Content";

/// Enough of a unit to draw one who does not stand yet.
FightUnit LookOf(const LineUp::Member &pet) {
	constexpr int HeroColour = 6;
	int size = LineUp::SizeOf(pet);
	if (!pet)
		return {.UnitType = UnitTypes::Hero, .UnitID = PlayerData::GetHero()->ID, .AwakeLv = HeroColour, .Size = size};
	return {.UnitType = UnitTypes::Pet, .UnitID = pet->ID, .AwakeLv = pet->awakenLv + 1, .Size = size};
}

// Without a share of health the card shows the Hp the hero has at present; with one it is reckoned
// from his Hp attribute. If his role is not in the table, the card closes instead of showing half
// of its values.
void TellOfHero(UnitCard &card, const std::string &suffix, std::optional<double> healthLeft) {
	const HeroInfo &hero = *PlayerData::GetHero();
	auto *role = CSV::role_def::Get(hero.ID);
	if (!role) return card.Close();
	float attack = Hero::GetHeroAtt(true);
	card.ShowValues({{DescFormat::GetDesc(role->role_name()) + suffix, attack, Hero::GetHeroDefend(true),
	                  role->group_attack_vision(),
	                  healthLeft ? HpOfShare(*healthLeft, Truncate(Hero::GetHeroAttrib(Attributes::Hp, true)))
	                             : Truncate(hero.Hp)}});
	card.ShowSkills(hero.StrengthenLv, {role->group_skill_set()}, attack);
}

void TellOfPet(UnitCard &card, const LineUp::Member &pet, const std::string &suffix, double healthLeft) {
	float attack = PetData::GetPetAtt(*pet, true);
	card.ShowValues({{UnitLooks::Name(LookOf(pet)) + suffix, attack, PetData::GetPetDefend(*pet, true),
	                  PetData::GetPetGroupAttackVision(*pet),
	                  HpOfShare(healthLeft, Truncate(PetData::GetBaseAttrib(*pet, Attributes::Hp, true)))}});
	card.ShowSkills(pet->StarStrengthenLV, PetData::GetPetSkillSetID(pet->ID), attack, pet->DisabledSkillIDs);
}

/// Opens all about a pet.
std::function<void()> TellOf(const LineUp::Member &pet) {
	return [=] {
		if (auto info = GuidePanel::Me ? nullptr : Open<PropInfoPanel>()) info->Init(pet);
	};
}

/// A line for each race, with those whom it hits harder.
void FillRestraints(const NodeRef &chart) {
	for (const auto &race : CSV::race_def::ms_table) {
		NodeRef line = PanelUtil::CloneObj(chart->At("Item"), chart);
		line->Find<Image>("Icon")->sprite = LoadSprite::GetPetRaceIcon(race.id());
		line->Find<Text>("Name")->text = DescFormat::GetDesc(race.race_name());
		std::vector<std::string> weaker;
		// The first entry belongs to race 1, hence index + 1. A factor of 1.25 is shown as +25%,
		// and factors of 1 or less are left out.
		for (int index = 0; index < race.race_damage_para().size(); index++)
			if (auto *other = CSV::race_def::Find(index + 1); other && race.race_damage_para()[index] > 1)
				weaker.push_back(Format("{0} +{1}%", DescFormat::GetDesc(other->race_name()),
				                        Fixed((race.race_damage_para()[index] - 1) * 100, 0)));
		line->Find<Text>("Text")->text = Join(weaker, "     ");
	}
}

} // namespace

SCREEN(LineUpScreen, .taps = Screen::Guided)

// Opening and closing

void LineUpScreen::Created() {
	PetList = &PlayerData::GetPetHouse();
	board = Find<FormationBoard>("Square");
	card = Find<UnitCard>("UnitInfo");
	// Whether the card is shown is read before it closes, since the answer tells if there was
	// anything to close.
	node->Add<OpenPart>()->close = [this] {
		bool isOpen = card->node->Shown();
		card->Close();
		return isOpen;
	};
	search = Find<LineUpSearch>("Search");
	search->filterChanged = [this] { ShowItems(); };
	search->orderChanged = [this] { InitUnitList(); };

	// Every button goes through this check. Between the start of a fight and the closing of this
	// panel a second tap would otherwise still act, for example open the fight again.
	auto bind = [this](std::string_view path, std::function<void()> handler) {
		OnClick(path, [=, this] {
			if (!isLeaving) handler();
		});
	};
	bind("Ret", [this] { OnClose(); });
	bind("Help", [this] { OnClickHelpBtn(); });
	bind("SquareBtn", [this] {
		OnClickSquareBtn();
		if (lineUp.PetCount() == 0) Toast(WhyNobodyElse());
	});
	// The count before and after tells why nothing happened: either nobody stood there at all, or
	// only a hero who has to stay.
	bind("Retreat", [this] {
		size_t before = lineUp.All().size();
		OnClickRetreat();
		if (lineUp.All().size() == before) Toast(before == 0 ? int(Words::NobodyFights) : int(HeroStays));
	});
	bind("FightBtn", [this] { OnClickFightBtn(); });
	bind("RacialRestraintUI/Ret", [this] { At("RacialRestraintUI")->Show(false); });
	for (int page : {RulesPage, RacesPage})
		bind(Format("RacialRestraintUI/Tag/{0}", page), [=, this] { HelpTagID = page, InitHelpUI(); });
	for (int tab = 0; tab < int(std::size(TabNames)); tab++)
		bind(Format("UnitList/Tips/{0}", tab), [=, this] { ClickTips = tab, ShowTabs(), ShowItems(); });
	SetText("Retreat/Text", Word(WithdrawAll));
	SetText("SquareBtn/Text", Word(ArrangeForMe));
	SetText("FightBtn/Text", Word(FightNow));
	ShowTabs();
	BindHelp();
	// He may have taken something for his wounds. In a fight these very units are on their feet.
	Uncovered::screens->Add(*this, [this] {
		// The model is shown while a unit is being carried, and Changed would then redraw the
		// board under the finger.
		bool isBusy = isLeaving || NewFightPanel::Me || At("Square/Model")->Shown();
		if (board->showsHp && !isBusy) Changed();
	});
	if (AudioPanel::Me) AudioPanel::Me->SetEventBGAudio("Collect");
}

// Put checks each stored place anew, so one that is taken by now, lies beyond MaxColumn or exceeds
// PetLimitNum is passed over without a word. Both limits must therefore be set before this call.
void LineUpScreen::LoadPets(Shared<OrderedMap<std::string, std::string>> Pet::*places, PetProjectionType type) {
	for (const auto &pet : *PetList) {
		const std::string *place = ((*pet).*places)->Find(KeyOf(type));
		if (place && IsListed(*pet)) lineUp.Put(pet, BoardCell::Read(*place)); // its level may have been reset since
	}
}

// The options heroPart, isParty and MaxColumn must be final by now, because they are passed on
// here once. The items are made before Changed, which only shows, hides and marks those that
// exist.
void LineUpScreen::Begin() {
	lineUp.heroMayLeave = heroPart != HeroPart::Fixed;
	lineUp.petsMayLeave = !isParty;
	for (const char *part : {"UnitList", "Search", "SquareBtn", "Retreat"})
		if (isParty) At(part)->Show(false);
	newFightData->NowRoundNum = 0;
	NewFightSkillModule::SetFightData(newFightData);
	NewFightSkillModule::SetNowRoundNum(0);
	board->CloseBehind(lineUp.MaxColumn);
	InitUnitList();
	Changed();
	ShowEnemy();
}

/// Where the time for it has run out, a unit may be in the air.
void LineUpScreen::Hidden() {
	if (AudioPanel::Me) AudioPanel::Me->StopMoveAudio();
}

void LineUpScreen::OnClose() {
	LoadPanel::ClosePanel(node);
	if (AudioPanel::Me) AudioPanel::Me->SetMenuAudio();
}

// The fight data goes out as the last Changed left it, so whatever alters lineUp has to call
// Changed before a fight can start.
void LineUpScreen::StartFight(int lv, NewFightType type, int fights, std::function<void(int result)> callback,
                              Records<PropInfo> usedProps, int otherPara) {
	if (auto screen = Open<NewFightPanel>())
		screen->Init(lv, newFightData, type, fights, std::move(callback), std::move(usedProps), otherPara);
	isLeaving = true;
	Run(WaitClosePanel());
}

Task LineUpScreen::WaitClosePanel() {
	co_await NextFrame();
	LoadPanel::ClosePanel(node);
}

// Changing the line-up

void LineUpScreen::Changed() {
	NewFightSkillModule::SetFightData(newFightData);
	Apply();
	ShowSide(true);
	if (usesBothSides) ShowSide(false);
	ShowItems();
	auto mayLeave = [this](const LineUp::Placed &one) { return one.member || heroPart != HeroPart::Fixed; };
	ShowAsReady(At("Retreat"), std::ranges::any_of(lineUp.All(), mayLeave));
	ShowAsReady(At("FightBtn"), MayStart());
}

// What a drop means depends on whether the member stands already. One from the list is put on the
// cell, and one on the board is moved, perhaps pushing others aside. One that stands and is
// dropped anywhere but on an open column is taken off, unless it belongs to a party or is the
// fixed hero.
bool LineUpScreen::Drop(const Member &member, BoardCell cell) {
	bool isOpen = cell.IsOnBoard() && cell.column <= lineUp.MaxColumn, isChanged = false;
	if (cell.IsOnBoard() && !isOpen) Toast(ColumnIsClosed);
	if (!lineUp.Find(member)) {
		bool isOneTooMany = member && lineUp.IsFull();
		isChanged = MayPlace(member) && lineUp.Put(member, cell);
		// A drop from the list outside the open columns gets no complaint about room: it is simply
		// a drag given up.
		if (isOpen && !isChanged)
			isOneTooMany ? Toast(Format(Word(AtMostPets), lineUp.PetLimitNum)) : Toast(NoRoomThere);
	} else if (isOpen) {
		isChanged = lineUp.Move(member, cell);
		if (!isChanged) Toast(NoRoomThere);
	} else if (!isParty && (member || heroPart != HeroPart::Fixed)) {
		lineUp.TakeOff(member);
		isChanged = true;
	}
	Changed();
	return isChanged;
}

// The pets are copied in the order of PetList, which InitUnitList sorts, so the order chosen in
// the search decides who gets the front places. The board is cleared first; those who stand would
// otherwise keep their cells.
void LineUpScreen::OnClickSquareBtn() {
	std::vector<Member> pets;
	std::ranges::copy_if(*PetList, std::back_inserter(pets), [this](const auto &pet) { return IsListed(*pet); });
	ClearUnitList();
	ArrangeUnits(pets);
	Changed();
}

void LineUpScreen::ArrangeUnits(const std::vector<Member> &pets) {
	// MayPlace is asked again for each cell and pet, as its answer may change while the line-up
	// fills.
	lineUp.ArrangeFromFront(pets, [this](const Member &pet) { return MayPlace(pet); });
}

void LineUpScreen::OnClickRetreat() {
	ClearUnitList();
	Changed();
}

FightUnit LineUpScreen::HeroPlace() const {
	const LineUp::Placed *hero = lineUp.Find(nullptr);
	if (!hero) return {};
	return {.UnitType = UnitTypes::Hero,
	        .UnitID = PlayerData::GetHero()->ID,
	        .ColumnNum = hero->cell.column,
	        .StartPoint = hero->cell.line,
	        .Size = hero->size};
}

// This reads the fight data and so is up to date only after Apply. A column can be present but
// empty, which is why each one is looked into.
bool LineUpScreen::IsHaveHeroUnit() const {
	return std::ranges::any_of(newFightData->HeroSquareDic, [](const auto &column) { return !column.second.empty(); });
}

// Dragging

void LineUpScreen::MakeMovable(UnitHandle &handle, const Member &member, NodeRef carried,
                               std::function<void(bool)> lift) {
	// All handles share the one model on the board, so a shown model means that another drag is
	// under way. While the guide is open, only the member it asks for can be lifted. A refusal
	// comes before anything has changed.
	handle.pickUp = [=, this] {
		bool isBusy = At("Square/Model")->Shown(); // with another finger
		if (!canDrag || isLeaving || isBusy || (GuidePanel::Me && !TutorialAsksFor(member, {}))) return false;
		card->Close();
		board->Dress(carried, LookOf(member));
		carried->Show(true);
		lift(true);
		return true;
	};
	handle.dragged = [=](Vec3 finger) { carried->SetWorldPos(finger); };
	// The model is moved to the finger first, because CellUnder reads the cell from its position.
	// The lifted view is made visible before Drop, which redraws the board. While the guide is
	// open, a drop on another cell than the one asked for changes nothing, and the next step comes
	// only after a drop that worked.
	handle.dropped = [=, this](Vec3 finger) {
		carried->SetWorldPos(finger);
		carried->Show(false);
		lift(false);
		BoardCell cell = CellUnder(carried);
		if (!GuidePanel::Me)
			Drop(member, cell);
		else if (TutorialAsksFor(member, cell) && Drop(member, cell))
			GuidePanel::Me->NextGuide();
	};
}

/// That of its top. A large unit never hangs over the edge: it is on the board as long as the finger is.
BoardCell LineUpScreen::CellUnder(const NodeRef &carried) const {
	using Grid = FightGrid;
	Vec2 middle = carried->LocalPos();
	// On the far half x is mirrored, so that the same grid serves both halves.
	bool players = !usesBothSides || middle.x < 0;
	float x = players ? middle.x : -middle.x;
	Grid::Box box = Grid::GetBoxByPosition({x, middle.y});
	if (box.line >= 0) {
		int lowest = Grid::MaxLine - std::max(Grid::GetBodyTypeSize(carried->Size()), 1);
		float top = std::clamp(Grid::GetStarPosition(middle, carried->Size()).y, Grid::GetPositionByBox(0, lowest).y,
		                       Grid::GetPositionByBox(0, 0).y);
		box.line = Grid::GetBoxByPosition({x, top}).line;
	}
	return {box.column, box.line, players};
}

// The board

void LineUpScreen::ShowEnemy() {
	// The matrix has to be there first, as ShowSide draws what it finds on that side.
	NewFightUnitCode::InitMonsterMatrix(*newFightData);
	ShowSide(false);
}

void LineUpScreen::ShowSide(bool players) {
	ForUnits(newFightData->Side(players),
	         [&](FightUnit &unit) { unit.IsCanLook = NewFightTypeModule::IsCanView(*newFightData, unit); });
	board->Show(newFightData, players, players ? "_1" : "_2",
	            [&](NodeRef view, const std::shared_ptr<FightUnit> &unit) {
		            auto handle = view->Add<UnitHandle>();
		            // The handler holds its own reference to the unit, which keeps it alive even
		            // when Apply has since built new ones.
		            handle->tapped = [=, this] { ClickSquareItem(view, *unit); };
		            // The half is part of the cell, so an opponent who is not in lineUp finds
		            // nobody here. Such a unit can be tapped but not dragged.
		            const LineUp::Placed *placed = lineUp.At({unit->ColumnNum, unit->StartPoint, players});
		            if (placed)
			            MakeMovable(*handle, placed->member, At("Square/Model"),
			                        [=](bool isUp) { view->Get<Group>()->alpha = isUp ? 0 : 1; });
		            if (placed && placed->member && isParty) handle->held = TellOf(placed->member);
	            });
}

void LineUpScreen::ClickSquareItem(NodeRef view, FightUnit &unit) {
	if (AudioPanel::Me) AudioPanel::Me->SetClickBtnAudio();
	if (GuidePanel::Me || !card->Toggle(view)) return;
	const LineUp::Placed *placed = lineUp.At({unit.ColumnNum, unit.StartPoint, unit.IsPlayers()});
	UnitCard::Values values = UnitCard::ValuesOf(*newFightData, unit);
	values.name += NameSuffix(placed ? placed->member : nullptr, &unit);
	// Where the board shows no health, the card gives the full attribute instead of what the unit
	// has left.
	if (!board->showsHp) values.hp = Truncate(NewFightTypeModule::GetUnitAttrib(*newFightData, unit, Attributes::Hp));
	card->ShowValues(values);
	// A placed pet is told with its own set, level and switched-off skills; the hero and opponents
	// outside lineUp are read from the fight unit.
	if (placed && placed->member)
		card->ShowSkills(unit.UnitLv, PetData::GetPetSkillSetID(unit.UnitID), values.attack, unit.DisabledSkillIDs);
	else
		card->ShowSkills(unit, values.attack);
}

// The list

bool LineUpScreen::IsListed(const Pet &pet) const { return !PetDuty::StaysAtHome(pet); }

void LineUpScreen::PutStrongestFirst() { search->BeginWith(LineUpSearch::ByPower); }

// PetList points at the pet house itself, so sorting reorders that list and not a copy. The old
// nodes and the items that refer to them go together.
void LineUpScreen::InitUnitList() {
	LineUpSearch::Sort(*PetList, search->sortType);
	DeleteNoUsePanel::DeleteChild(At(ListContent), "");
	items.clear();
	if (heroPart != HeroPart::Absent) AddItem(nullptr, "Player");
	// The name is the index in PetList, so pets that are not listed leave gaps in the numbering.
	for (size_t index = 0; index < PetList->size(); index++)
		if (const auto &pet = (*PetList)[index]; IsListed(*pet)) AddItem(pet, AsText(int(index)));
	ShowItems();
}

void LineUpScreen::AddItem(const Member &member, std::string name) {
	NodeRef item = PanelUtil::CloneObj(At("UnitList/Item"), At(ListContent));
	FightUnit look = LookOf(member);
	item->name = std::move(name);
	if (member)
		ShowPetIcon(item->At("Icon"), *member);
	else
		item->Find<Image>("Icon")->sprite = UnitLooks::Icon(look);
	item->Find<Text>("Name")->text = UnitLooks::Name(look);
	item->Find<Text>("Size")->text = look.Size > 1 ? Format("×{0}", look.Size) : "";
	item->At("Lv")->Show(member != nullptr);
	item->At("Race")->Show(false);

	auto handle = item->Add<UnitHandle>();
	handle->isInList = true;
	handle->tapped = [=, this] { ClickUnitItem(item, member); };
	MakeMovable(*handle, member, At("Square/Model"), [=](bool isUp) { item->Get<Group>()->alpha = isUp ? 0 : 1; });
	items.push_back({member, item});
	if (!member) return;

	ShowRace(item->At("Race"), member->ID);
	item->Find<Text>("Lv")->text = Format("Lv{0}", member->StarStrengthenLV);
	handle->held = TellOf(member);
}

bool LineUpScreen::IsInTab(const Pet &pet) const {
	// Tab 2 lets through type 3, for example. Tab 0 takes everybody without looking at the table.
	return ClickTips == 0 || CSV::pet_def::Find(pet.ID)->type() == TabKinds[ClickTips];
}

// A pet passes three gates: it is still free to place, it fits the tab, race and stars, and it
// fits the name. The species for the search are gathered before the name is tested, so typing a
// name does not shrink them. The hero skips every filter. If nothing is shown, isAnybodyLeft tells
// whether the filters are the cause or nobody is left to place.
void LineUpScreen::ShowItems() {
	search->species.clear();
	bool isEmpty = true, isAnybodyLeft = false;
	for (const auto &[pet, item] : items) {
		bool isLeft = !lineUp.Find(pet) && MayPlace(pet);
		bool isOffered = isLeft && (!pet || (IsInTab(*pet) && search->PassesRaceAndStars(pet->ID)));
		isAnybodyLeft = isAnybodyLeft || isLeft;
		if (isOffered && pet) WorldRecords::AddOnce(search->species, pet->ID);
		item->Show(isOffered && (!pet || search->PassesName(pet->ID)));
		isEmpty = isEmpty && !item->Shown();
		MarkItem(item, pet);
	}
	At("UnitList/Null")->Show(isEmpty);
	SetText("UnitList/Null", Word(isAnybodyLeft ? int(PetWords::NoneMatches) : WhyNobodyElse()));
}

void LineUpScreen::ShowTabs() {
	for (int tab = 0; tab < int(std::size(TabNames)); tab++) {
		NodeRef button = At(Format("UnitList/Tips/{0}", tab));
		button->Find<Text>("Text")->text = Word(TabNames[tab]);
		button->Get<Image>()->sprite = LoadSprite::GetNewFightType(tab == ClickTips ? "Tips_Click" : "Tips");
	}
}

void LineUpScreen::ClickUnitItem(NodeRef item, const Member &member) {
	if (AudioPanel::Me) AudioPanel::Me->SetClickBtnAudio();
	if (GuidePanel::Me || !card->Toggle(item)) return;
	std::string suffix = NameSuffix(member, nullptr);
	std::optional<double> left = HealthLeft(member);
	// A pet without a recorded share of health counts as unhurt, while the hero's card falls back
	// on his present Hp.
	member ? TellOfPet(*card, member, suffix, left.value_or(1)) : TellOfHero(*card, suffix, left);
}

// Help

void LineUpScreen::BindHelp() {
	SetText("RacialRestraintUI/Title", Word(Words::Help));
	SetText("RacialRestraintUI/Tag/1/Text", Word(RulesTab));
	SetText("RacialRestraintUI/Tag/2/Text", Word(RacesTab));
	// Called once, from Created: each call clones a line for every race, so a second one would
	// double the chart.
	FillRestraints(At("RacialRestraintUI/Restraint"));
}

/// A mode may let in only some of those who do fight.
int LineUpScreen::WhyNobodyElse() const {
	bool isAnybodyLeft = false;
	for (const auto &pet : *PetList) {
		if (pet->ID < 1 || lineUp.Find(pet)) continue;
		if (!PetDuty::StaysAtHome(*pet)) return NobodyElse;
		isAnybodyLeft = true;
	}
	return isAnybodyLeft ? OthersGuard : NobodyElse;
}

int LineUpScreen::RulesText() const { return CampaignRules; }

// The page is not reset, so help opens again where the player left it.
void LineUpScreen::OnClickHelpBtn() {
	At("RacialRestraintUI")->Show(true);
	InitHelpUI();
}

void LineUpScreen::InitHelpUI() {
	for (int page : {RulesPage, RacesPage})
		Find<Image>(Format("RacialRestraintUI/Tag/{0}", page))->sprite =
		    LoadSprite::GetCommen(page == HelpTagID ? "TagBG_2" : "TagBG_1");
	At("RacialRestraintUI/Restraint")->Show(HelpTagID == RacesPage);
	// The rules are emptied rather than hidden on the other page, so coming back has to set their
	// text again.
	SetText("RacialRestraintUI/Rulebook", HelpTagID == RulesPage ? Word(RulesText()) : "");
}
