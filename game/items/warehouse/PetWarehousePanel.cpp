/*
 * Lets the player go through the stored pets by species and page, then take one back to the house,
 * release several or break several down for points. Choosing a species sets the pet filter in
 * WarehouseSystem, and the page count and pages are then cut from the filtered list. The left list
 * has to be built before the right grid, because it may replace a species that has gone. Store
 * mode works on currentClickPet and the other two modes on selectPetList; ShowChoice redraws what
 * depends on either. Once pets have left, AfterLeaving drops the ticks, moves to another species
 * if needed and rebuilds both sides.
 */
#include "game/items/warehouse/PetWarehousePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/pets/PetWorth.h"
#include "game/pets/growth/advance/PetAdvance.h"
#include "game/pets/house/parting/BuddyCabinFreePanel.h"
#include "game/pets/house/parting/PetParting.h"
#include "game/pets/widgets/PetGrid.h"
#include "game/pets/widgets/PetStrip.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/save/PetRecords.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/delivery/RightOffer.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/PetData.h"
#include "tables/pet_def.h"

#include <algorithm>
#include <cmath>

namespace Warehouse {

COMPONENT_NAME(PetWarehousePanel)

namespace {
// Ids of texts, passed to Word or straight to Toast.
enum : int {
	SetFree = 672,
	SetThemFree = 2410,
	SetValuedFree = 2923,
	BackInTheHouse = 3054,
	HouseIsFull = 3055,
	CulturePointsAre = 3149,
	BreakThemDown = 3150,
	BreakValuedDown = 3151,
	MaterialsAreLost = 3152,
	BreakItDown = 3153,
	ChooseSomebody = 3158
};
}

/// Nobody would miss it: "All" chooses only these.
static bool IsAutoSelect(const std::shared_ptr<Pet> &pet) { return PetWorth::MayGo(*pet) && !PetWorth::IsRaised(*pet); }

void PetWarehousePanel::Created() {
	grid = Find<PetGrid>("Right/Pets");
	grid->tapped = [this](const auto &pet) { OnClickPetItem(pet); };
	OnClick("Ret", &PetWarehousePanel::OnClickClose);
	OnClick("Right/PageUp", &PetWarehousePanel::OnClickPageUp);
	OnClick("Right/PageDown", &PetWarehousePanel::OnClickDown);
	OnClick("Right/Down/TakeOutBtn", &PetWarehousePanel::OnClickTakeOut);
	OnClick("Tag/Warehouse", &PetWarehousePanel::OnClickWarehouse);
	OnClick("Tag/Free", &PetWarehousePanel::OnClickFree);
	OnClick("Tag/Decompose", &PetWarehousePanel::OnClickDecompose);
	OnClick("Right/BuddyCabinFreePanel/TrueBtn", &PetWarehousePanel::OnClickFreeTrueBtn);
	OnClick("Right/BuddyCabinFreePanel/All", &PetWarehousePanel::OnClickAll);
	OnClick("Right/BuddyCabinFreePanel/VIPHint", [] { RightOffer::OpenCardPage(); });
	// Only the refund area is redrawn, so the ticked pets stay ticked.
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { InitMaterial_Free(); }); // a card doubles the refund
}

// OpenWarehouse sorts the pets and lifts the filters, so it comes before anything is drawn.
// SetMode is called directly because ChangeMode would do nothing: currentMode is already Store.
void PetWarehousePanel::FirstFrame() {
	WarehouseSystem::Instance->OpenWarehouse(2);
	SetMode(currentMode);
}

void PetWarehousePanel::Init() {
	InitLeftList();
	InitRightGrid();
}

// Tapping the tab that is already open keeps the ticks and the page.
void PetWarehousePanel::ChangeMode(Mode mode) {
	if (mode != currentMode) SetMode(mode);
}

// Also serves as the first drawing of the panel. The ticks are dropped, so pets marked for release
// are not carried over into breaking down.
void PetWarehousePanel::SetMode(Mode mode) {
	currentMode = mode;
	const std::pair<const char *, Mode> tags[] = {{"Warehouse", Store}, {"Free", Free}, {"Decompose", Decompose}};
	for (auto [tag, its] : tags) ShowAsTab(At("Tag")->At(tag), its == mode);
	At("Right/Middle")->Show(mode == Store);
	At("Right/Down")->Show(mode == Store);
	At("Right/BuddyCabinFreePanel")->Show(mode != Store);
	At("Right/BuddyCabinFreePanel/VIPHint")->Show(mode == Free);
	SetText("Right/BuddyCabinFreePanel/TrueBtn/Text", Word(mode == Decompose ? BreakItDown : SetFree));
	lastTakeOutPetIndex = -1;
	selectPetList.clear();
	Init();
}

// Species

void PetWarehousePanel::ChooseSpecies(int petID) {
	// Sets the filter and goes back to the first page but draws nothing; the caller has to rebuild
	// the grid afterwards.
	currentClickPetID = petID;
	lastTakeOutPetIndex = -1;
	currentPage = 1;
	WarehouseSystem::Instance->SetPetCondition(WarehouseSystem::PetFilter{petID});
}

void PetWarehousePanel::InitLeftList() {
	allPetIDDic = WarehouseSystem::Instance->GetAllPetID();
	bool any = !allPetIDDic.empty();
	At("Null")->Show(!any);
	At("Left")->Show(any);
	At("Right")->Show(any);
	// The chosen species may have left with its last pet. With -1 the loop below chooses the first
	// species it meets; if there is none, -1 stays and the grid shows no pages.
	if (!allPetIDDic.Contains(currentClickPetID)) currentClickPetID = -1;
	NodeRef list = At("Left/Scroll View/Viewport/Content");
	int place = 0;
	for (const auto &[id, count] : allPetIDDic) {
		if (currentClickPetID == -1) ChooseSpecies(id);
		// Rows from an earlier call are used again and more are cloned only when they run out.
		// Their handler, picture and texts are therefore all set anew, and rows left over are
		// hidden after the loop.
		NodeRef row = place < list->Count() ? list->Child(place) : PanelUtil::CloneObj(At("Left/Item"), list);
		row->name = AsText(place++);
		row->Show(true);
		row->Find<Button>("")->click.Set([this, id = id] { OnClickLeftItem(id); });
		row->Find<Image>("")->sprite = LoadSprite::GetCommen(id == currentClickPetID ? "ShopClick_2" : "ShopClick_1");
		row->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(PropType::Pet, id, -1);
		ShowRace(row->At("Icon/Race"), id);
		row->Find<Text>("Name")->text = PetTexts::Name(id);
		row->Find<Text>("Num")->text = PetTexts::Labelled(Word(Words::Count), AsText(count));
	}
	for (; place < list->Count(); place++) list->Child(place)->Show(false);
}

// The ticks go before the filter changes: WarehouseSystem hands out only pets in its filtered
// list, so ticked pets of another species could not be removed.
void PetWarehousePanel::OnClickLeftItem(int petID) {
	if (petID == currentClickPetID) return;
	selectPetList.clear();
	ChooseSpecies(petID);
	Init();
	ShowTop();
}

// Pets

void PetWarehousePanel::InitRightGrid() {
	pageCount = currentClickPetID < 1 ? 0 : WarehouseSystem::Instance->GetPetPageCount();
	// Page 0 stands for an empty list, which also keeps clamp from getting a lower bound above its
	// upper one. If the only pet of page 3 leaves, pageCount becomes 2 and the page falls back to
	// 2.
	currentPage = pageCount < 1 ? 0 : std::clamp(currentPage, 1, pageCount);
	rightPetList.clear();
	if (pageCount > 0) rightPetList = WarehouseSystem::Instance->GetPetByPage(currentPage);
	int count = int(rightPetList.size());
	// The pet that moved into the gap is chosen. If the fifth of five was taken out, the index is
	// 4 and four are left, so min(4, 3) chooses the new last one.
	if (count > 0 && lastTakeOutPetIndex >= 0) currentClickPet = rightPetList[std::min(lastTakeOutPetIndex, count - 1)];
	lastTakeOutPetIndex = -1;
	// A chosen pet that is still on the page stays chosen; otherwise the first one is, or nobody
	// on an empty page.
	if (!Util::ArrayContain(rightPetList, currentClickPet))
		currentClickPet = count > 0 ? rightPetList.front() : nullptr;

	grid->Show(rightPetList);
	SetText("Right/Page", pageCount < 1 ? "" : Format("{0} / {1}", currentPage, pageCount));
	At("Right/PageUp")->Show(currentPage > 1);
	At("Right/PageDown")->Show(currentPage < pageCount);
	ShowChoice();
}

void PetWarehousePanel::SetPetInfo() {
	const Pet *pet = currentClickPet.get();
	SetText("Right/Middle/Name", pet ? PetTexts::Name(pet->ID) : "");
	SetText("Right/Middle/LV", pet ? Word(PetWords::LevelIs) + AsText(pet->StarStrengthenLV) : "");
	SetText("Right/Middle/GrowVaule", pet ? Word(PetWords::GrowthIs) + pet->StarGrowVauleString : "");
}

void PetWarehousePanel::Turn(int pages) {
	// With no pages both bounds are 0. On the first or last page the clamp gives back the current
	// page, and the ticks are kept.
	int page = std::clamp(currentPage + pages, std::min(1, pageCount), pageCount);
	if (page == currentPage) return;
	currentPage = page;
	selectPetList.clear();
	InitRightGrid();
	ShowTop();
}

void PetWarehousePanel::ShowTop() const { Find<Scroll>("Right/Pets/Scroll View")->SetPosition({0, 1}); }

// A tap chooses one pet in Store mode and toggles a tick in the others. A locked pet can be taken
// out but not ticked. std::erase returns how many it removed, so 0 means the pet was not ticked
// yet.
void PetWarehousePanel::OnClickPetItem(const std::shared_ptr<Pet> &pet) {
	constexpr int IsLocked = 1475; // a text
	if (currentMode == Store)
		currentClickPet = pet;
	else if (pet->IsLock)
		Toast(IsLocked);
	else if (std::erase(selectPetList, pet) == 0)
		selectPetList.push_back(pet);
	ShowChoice();
}

void PetWarehousePanel::OnClickTakeOut() {
	constexpr int MostPets = WarehouseSystem::maxPetCount;
	auto found = std::ranges::find(rightPetList, currentClickPet);
	if (!currentClickPet || found == rightPetList.end()) return;
	// Checked before the removal, so that a pet does not leave the warehouse without a place to go
	// to.
	if (int(PlayerData::GetPetHouse().size()) >= MostPets) return Toast(Format(Word(HouseIsFull), MostPets));
	int place = int(found - rightPetList.begin());
	auto pet = WarehouseSystem::Instance->RemoveWarehouse(currentClickPet);
	if (!pet) return;
	PlayerData::GetPetHouse().push_back(pet);
	Toast(BackInTheHouse);
	// Set only after a successful removal, for InitRightGrid to use. If AfterLeaving changes the
	// species, ChooseSpecies resets it to -1.
	lastTakeOutPetIndex = place;
	AfterLeaving();
}

void PetWarehousePanel::AfterLeaving() {
	selectPetList.clear();
	// The removal has already rebuilt the filtered list, so this count is up to date, while
	// allPetIDDic still has the old species and serves to find the neighbour.
	if (WarehouseSystem::Instance->GetPetPageCount() < 1) {
		int next = -1;
		for (const auto &[id, count] : allPetIDDic) {
			if (id == currentClickPetID) continue;
			next = id;
			// Stops at the first higher id, or else ends on the last lower one. With 3, 7 and 9,
			// losing 7 leads to 9 and losing 9 leads to 7. If no other species was listed, next
			// stays -1 and Init shows the empty state.
			if (id > currentClickPetID) break;
		}
		if (next > 0) ChooseSpecies(next);
	}
	Init();
}

// Several at once

bool PetWarehousePanel::AllChosen() const {
	// The any_of is needed because all_of is also true when nothing on the page qualifies, and
	// "All" would then appear ticked with nobody chosen.
	return std::ranges::any_of(rightPetList, IsAutoSelect) && std::ranges::all_of(rightPetList, [&](const auto &pet) {
		       return !IsAutoSelect(pet) || Util::ArrayContain(selectPetList, pet);
	       });
}

void PetWarehousePanel::ShowChoice() {
	grid->Select(currentMode == Store ? Records<Pet>{currentClickPet} : selectPetList);
	At("Right/BuddyCabinFreePanel/All/Mark")->Show(AllChosen());
	SetPetInfo();
	InitMaterial_Free();
}

void PetWarehousePanel::OnClickAll() {
	// Read before the list changes, as it decides between clearing and adding. Clearing also drops
	// pets ticked by hand, while adding keeps them.
	bool wereAll = AllChosen();
	if (wereAll) selectPetList.clear();
	for (const auto &pet : rightPetList)
		if (!wereAll && IsAutoSelect(pet) && !Util::ArrayContain(selectPetList, pet)) selectPetList.push_back(pet);
	constexpr int TrainedLeftOut = 17720; // a text
	// The ticks belong to this page, so fewer ticks than pets means some were passed over. With 8
	// on the page and 6 ticked, the hint appears.
	if (!wereAll && selectPetList.size() < rightPetList.size()) Toast(TrainedLeftOut);
	ShowChoice();
}

/// What pets are worth when they are broken down.
static int Points(const Records<Pet> &pets) {
	// Summed first and rounded once. Two pets at 0.125 give 12.5 + 12.5 = 25, where rounding each
	// would give 24. A species missing from the table adds nothing.
	float points = 0;
	for (const auto &pet : pets)
		if (auto *species = CSV::pet_def::Find(pet->ID)) points += species->grow_value_add() * 100;
	return int(std::nearbyint(points)); // halves to the even neighbour
}

void PetWarehousePanel::InitMaterial_Free() {
	NodeRef area = At("Right/BuddyCabinFreePanel");
	area->At("ExpText")->Show(currentMode == Decompose && !selectPetList.empty());
	area->Find<Text>("ExpText")->text = PetTexts::Labelled(Word(CulturePointsAre), AsText(Points(selectPetList)));
	ShowAsReady(area->At("TrueBtn"), !selectPetList.empty());
	auto refund = area->Find<PetStrip>("Refund");
	// Cleared in each mode, so that a refund shown for releasing does not stay behind under
	// another tab.
	refund->Clear();
	if (currentMode == Free) BuddyCabinFreePanel::ShowReward(*refund, selectPetList);
}

void PetWarehousePanel::OnClickFreeTrueBtn() {
	bool isFree = currentMode == Free;
	if (selectPetList.empty()) return Toast(isFree ? int(PetWords::NoneChosen) : ChooseSomebody);
	// A single pet that is not plain is enough for the stronger question.
	bool arePlain = std::ranges::all_of(selectPetList, [](const auto &pet) { return PetRelease::IsPlain(*pet); });
	int asks = isFree ? (arePlain ? SetThemFree : SetValuedFree) : (arePlain ? BreakThemDown : BreakValuedDown);
	auto question = Open<SmallHintPanel>();
	if (!question) return;
	// The mode is captured with the question, so the answer does what was asked. The panel may be
	// gone by the time of the answer, hence the check of self.
	question->Init(Word(Words::Note), Word(asks) + "\n" + Word(isFree ? Words::PartComesBack : MaterialsAreLost),
	               [self = Ref(this), isFree] {
		               if (!self) return;
		               isFree ? self->Release() : self->BreakDown();
		               self->AfterLeaving();
	               });
}

Records<Pet> PetWarehousePanel::LetChosenGo(PetLoseWay way, const char *event, const char *key) {
	Records<Pet> gone;
	for (const auto &pet : selectPetList) {
		auto before = std::make_shared<Pet>(*pet); // taking it out changes it
		// A pet that cannot be removed is neither recorded nor returned, so nothing is paid for
		// it.
		if (!WarehouseSystem::Instance->RemoveWarehouse(pet)) continue;
		gone.push_back(before);
		PetRecords::Me->RecordsLostWay(*pet, way);
		TalkingDataMoudle::GameMonitorByKeyValuePair(event, key, PetTexts::Name(pet->ID));
	}
	return gone;
}

void PetWarehousePanel::Release() { PetRelease::Reward(LetChosenGo(PetLoseWay::放生, "伙伴放生", "放生")); }

void PetWarehousePanel::BreakDown() {
	auto [type, id] = PetAdvance::CulturePoints;
	// Worked out from the pets that did leave, not from the ticks, so the yield may be lower than
	// the preview if a removal fails.
	int yield = Points(LetChosenGo(PetLoseWay::分解, "伙伴分解", "分解"));
	DropModule::AddDropProp(type, id, yield, DropPropWay(0));
	Toast(Format(Word(Words::YouGet), PropModule::GetPropName(type, id) + "*" + AsText(yield)));
}

} // namespace Warehouse
