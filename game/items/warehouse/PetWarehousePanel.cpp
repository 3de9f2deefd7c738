#include "game/items/warehouse/PetWarehousePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/save/FileSaveData.h"
#include "game/save/PetRecords.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/ui/GameHintPanel.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/units/PetData.h"
#include "tables/pet_def.h"

#include <algorithm>
#include <cmath>

namespace Warehouse {

COMPONENT_NAME(PetWarehousePanel)

static bool Has(const Records<Pet> &pets, const std::shared_ptr<Pet> &pet) { return std::ranges::count(pets, pet) > 0; }

/// Nobody would miss it: "All" chooses only these.
static bool IsAutoSelect(const std::shared_ptr<Pet> &pet) {
	return !pet->IsLock && pet->StarStrengthenLV <= 0 && pet->awakenLv < 1;
}

void PetWarehousePanel::Created() {
	const std::pair<const char *, int> captions[] = {
	    {"Title", 3042},
	    {"Right/PageUp/Text", 3043},
	    {"Right/PageDown/Text", 3044},
	    {"Right/Down/TakeOutBtn/Text", 3053},
	    {"Tag/Free/Text", 669},
	    {"Tag/Warehouse/Text", 3042},
	    {"Tag/Decompose/Text", 3148},
	    {"Null", 3057},
	    {"Right/BuddyCabinFreePanel/VIPHint", 2941},
	    {"Right/BuddyCabinFreePanel/All/Text", 2386},
	    {"Right/BuddyCabinFreePanel/HintUI/Title", 689},
	    {"Right/BuddyCabinFreePanel/HintUI/False/Text", 112},
	    {"Right/BuddyCabinFreePanel/HintUI/True/Text", 111},
	};
	for (auto [place, text] : captions) SetText(place, Word(text));
	OnClick("Ret", &PetWarehousePanel::OnClickClose);
	OnClick("Right/PageUp", &PetWarehousePanel::OnClickPageUp);
	OnClick("Right/PageDown", &PetWarehousePanel::OnClickDown);
	OnClick("Right/Down/TakeOutBtn", &PetWarehousePanel::OnClickTakeOut);
	OnClick("Tag/Warehouse", &PetWarehousePanel::OnClickWarehouse);
	OnClick("Tag/Free", &PetWarehousePanel::OnClickFree);
	OnClick("Tag/Decompose", &PetWarehousePanel::OnClickDecompose);
	OnClick("Right/BuddyCabinFreePanel/TrueBtn", &PetWarehousePanel::OnClickFreeTrueBtn);
	OnClick("Right/BuddyCabinFreePanel/All", &PetWarehousePanel::OnClickAll);
	OnClick("Right/BuddyCabinFreePanel/VIPHint", &PetWarehousePanel::OpenShop);
	OnClick("Right/BuddyCabinFreePanel/HintUI/False", &PetWarehousePanel::OnClickHintUIClose);
	OnClick("Right/BuddyCabinFreePanel/HintUI/True", &PetWarehousePanel::OnClickHintUITrue);
}

void PetWarehousePanel::FirstFrame() {
	WarehouseSystem::Instance->OpenWarehouse(2);
	SetMode(currentMode);
}

void PetWarehousePanel::Init() {
	InitLeftList();
	InitRightGrid();
}

void PetWarehousePanel::ChangeMode(Mode mode) {
	if (mode != currentMode) SetMode(mode);
}

void PetWarehousePanel::SetMode(Mode mode) {
	currentMode = mode;
	const std::pair<const char *, Mode> tags[] = {{"Warehouse", Store}, {"Free", Free}, {"Decompose", Decompose}};
	for (auto [tag, its] : tags)
		At("Tag")->Find<Image>(tag)->sprite = LoadSprite::GetCommen(its == mode ? "Btn_2" : "Btn_1");
	At("Right/Middle")->Show(mode == Store);
	At("Right/Down")->Show(mode == Store);
	At("Right/BuddyCabinFreePanel")->Show(mode != Store);
	At("Right/BuddyCabinFreePanel/VIPHint")->Show(mode == Free);
	SetText("Right/BuddyCabinFreePanel/TrueBtn/Text", Word(mode == Decompose ? 3153 : 672));
	lastTakeOutPetIndex = -1;
	selectPetList.clear();
	Init();
}

// Species

void PetWarehousePanel::ChooseSpecies(int petID) {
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
	if (!allPetIDDic.Contains(currentClickPetID)) currentClickPetID = -1;
	NodeRef list = At("Left/Scroll View/Viewport/Content");
	int place = 0;
	for (const auto &[id, count] : allPetIDDic) {
		if (currentClickPetID == -1) ChooseSpecies(id);
		NodeRef row = place < list->Count() ? list->Child(place) : PanelUtil::CloneObj(At("Left/Item"), list);
		row->name = AsText(place++);
		row->Show(true);
		row->Find<Button>("")->click.Set([this, id = id] { OnClickLeftItem(id); });
		row->Find<Image>("")->sprite = LoadSprite::GetCommen(id == currentClickPetID ? "ShopClick_2" : "ShopClick_1");
		row->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(PropType::Pet, id, -1);
		const Sprite *race = LoadSprite::GetPetRaceIcon(PetData::GetPetRaceID(id));
		row->Find<Image>("Icon/Race")->sprite = race;
		row->At("Icon/Race")->Show(race);
		row->Find<Text>("Name")->text = PropModule::GetPropName(PropType::Pet, id);
		row->Find<Text>("Num")->text = Word(100) + ":" + AsText(count);
	}
	for (; place < list->Count(); place++) list->Child(place)->Show(false);
}

void PetWarehousePanel::OnClickLeftItem(int petID) {
	if (petID == currentClickPetID) return;
	selectPetList.clear();
	ChooseSpecies(petID);
	Init();
}

// Pets

void PetWarehousePanel::InitRightGrid() {
	pageCount = currentClickPetID < 1 ? 0 : WarehouseSystem::Instance->GetPetPageCount();
	currentPage = pageCount < 1 ? 0 : std::clamp(currentPage, 1, pageCount);
	rightPetList.clear();
	if (pageCount > 0) rightPetList = WarehouseSystem::Instance->GetPetByPage(currentPage);
	int count = int(rightPetList.size());
	if (count > 0 && lastTakeOutPetIndex >= 0) currentClickPet = rightPetList[std::min(lastTakeOutPetIndex, count - 1)];
	lastTakeOutPetIndex = -1;
	if (!Has(rightPetList, currentClickPet)) currentClickPet = count > 0 ? rightPetList.front() : nullptr;

	NodeRef list = At("Right/Scroll View/Viewport/Content");
	for (int i = 0; i < count; i++) {
		const auto &pet = rightPetList[i];
		NodeRef cell = i < list->Count() ? list->Child(i) : PanelUtil::CloneObj(At("Right/Item"), list);
		cell->name = AsText(i);
		cell->Find<Button>("")->click.Set([this, pet] { OnClickPetItem(pet); });
		auto icon = cell->Find<Image>("Icon");
		icon->sprite = LoadSprite::GetMaterialSprite(PropType::Pet, pet->ID, -1);
		icon->color = PetData::GetPetColor(pet->awakenLv);
		cell->Find<Text>("Text")->text = Word(2286) + ":" + AsText(pet->StarStrengthenLV);
		cell->At("Lock")->Show(pet->IsLock);
	}
	for (int i = 0; i < list->Count(); i++) list->Child(i)->Show(i < count);
	SetText("Right/Page", pageCount < 1 ? "" : Format("{0} / {1}", currentPage, pageCount));
	ShowChoice();
}

void PetWarehousePanel::SetPetInfo() {
	auto *species = currentClickPet ? CSV::pet_def::Find(currentClickPet->ID) : nullptr;
	SetText("Right/Middle/Name", species ? DescFormat::GetDesc(species->pet_name()) : "");
	SetText("Right/Middle/LV", currentClickPet ? Word(2286) + ":" + AsText(currentClickPet->StarStrengthenLV) : "");
	SetText("Right/Middle/GrowVaule",
	        currentClickPet ? Replace(Word(1403), "：", ":") + currentClickPet->StarGrowVauleString : "");
}

void PetWarehousePanel::Turn(int pages) {
	int page = std::clamp(currentPage + pages, std::min(1, pageCount), pageCount);
	if (page == currentPage) return;
	currentPage = page;
	selectPetList.clear();
	InitRightGrid();
}

void PetWarehousePanel::OnClickPetItem(const std::shared_ptr<Pet> &pet) {
	if (currentMode == Store)
		currentClickPet = pet;
	else if (!pet->IsLock && std::erase(selectPetList, pet) == 0)
		selectPetList.push_back(pet);
	ShowChoice();
}

void PetWarehousePanel::OnClickTakeOut() {
	constexpr int MostPets = WarehouseSystem::maxPetCount;
	auto found = std::ranges::find(rightPetList, currentClickPet);
	if (!currentClickPet || found == rightPetList.end()) return;
	if (int(PlayerData::GetPetHouse().size()) >= MostPets)
		return GameHintPanel::InitSuspension(Format(Word(3055), MostPets));
	int place = int(found - rightPetList.begin());
	auto pet = WarehouseSystem::Instance->RemoveWarehouse(currentClickPet);
	if (!pet) return;
	PlayerData::GetPetHouse().push_back(pet);
	GameHintPanel::InitSuspension(Word(3054));
	lastTakeOutPetIndex = place;
	AfterLeaving();
}

void PetWarehousePanel::AfterLeaving() {
	selectPetList.clear();
	if (WarehouseSystem::Instance->GetPetPageCount() < 1) {
		int next = -1;
		for (const auto &[id, count] : allPetIDDic) {
			if (id == currentClickPetID) continue;
			next = id;
			if (id > currentClickPetID) break;
		}
		if (next > 0) ChooseSpecies(next);
	}
	Init();
}

// Several at once

bool PetWarehousePanel::AllChosen() const {
	return std::ranges::any_of(rightPetList, IsAutoSelect) && std::ranges::all_of(rightPetList, [&](const auto &pet) {
		       return !IsAutoSelect(pet) || Has(selectPetList, pet);
	       });
}

void PetWarehousePanel::ShowChoice() {
	NodeRef list = At("Right/Scroll View/Viewport/Content");
	for (int i = 0; i < int(rightPetList.size()); i++) {
		const auto &pet = rightPetList[i];
		list->Child(i)->At("Select")->Show(currentMode == Store ? pet == currentClickPet : Has(selectPetList, pet));
	}
	At("Right/BuddyCabinFreePanel/All/Tick")->Show(AllChosen());
	SetPetInfo();
	InitMaterial_Free();
}

void PetWarehousePanel::OnClickAll() {
	bool wereAll = AllChosen();
	if (wereAll) selectPetList.clear();
	for (const auto &pet : rightPetList)
		if (!wereAll && IsAutoSelect(pet) && !Has(selectPetList, pet)) selectPetList.push_back(pet);
	ShowChoice();
}

/// What a pet is worth when it is broken down.
static float Points(const Pet &pet) {
	auto *species = CSV::pet_def::Find(pet.ID);
	return species ? species->grow_value_add() * 100 : 0;
}

void PetWarehousePanel::InitMaterial_Free() {
	NodeRef area = At("Right/BuddyCabinFreePanel"), list = area->At("Material Scroll View/Viewport/Content");
	DeleteNoUsePanel::DeleteChild(list, "");
	area->At("ExpText")->Show(currentMode == Decompose && !selectPetList.empty());
	if (currentMode == Decompose) {
		float points = 0;
		for (const auto &pet : selectPetList) points += Points(*pet);
		area->Find<Text>("ExpText")->text = Word(3149) + ": " + AsText(int(std::nearbyint(points)));
		return;
	}
	std::vector<int> types, ids, nums;
	for (const auto &pet : selectPetList) PetData::GetPetFreeReward(*pet, types, ids, nums);
	int factor = FileSaveData::Me->GProperty.Vip.IsBuyVIP ? 2 : 1;
	for (size_t i = 0; i < types.size(); i++) {
		NodeRef item = PanelUtil::CloneObj(area->At("RewardItem"), list);
		item->name = AsText(int(i));
		item->Find<Image>("Image")->sprite = LoadSprite::GetMaterialSprite(types[i], ids[i], -1);
		item->Find<Text>("Num")->text = AsText(nums[i] * factor);
		item->Find<Button>("")->click.Add(
		    [type = types[i], id = ids[i], num = nums[i]] { PropModule::ShowPropInfo(type, id, num); });
	}
}

void PetWarehousePanel::OnClickFreeTrueBtn() {
	bool isFree = currentMode == Free;
	if (selectPetList.empty()) return GameHintPanel::InitSuspension(Word(isFree ? 1436 : 3158));
	bool isValued = std::ranges::any_of(selectPetList, [](const auto &pet) {
		return !pet->ProjectionDataDic->empty() || pet->StarStrengthenLV > 0 || pet->StarLv >= 3;
	});
	NodeRef question = At("Right/BuddyCabinFreePanel/HintUI");
	question->Show(true);
	question->Find<Text>("Desc")->text = Word(isFree ? (isValued ? 2923 : 2410) : (isValued ? 3151 : 3150));
	question->Find<Text>("Desc2")->text = Word(isFree ? 2411 : 3152);
}

void PetWarehousePanel::OnClickHintUIClose() { At("Right/BuddyCabinFreePanel/HintUI")->Show(false); }

void PetWarehousePanel::OnClickHintUITrue() {
	OnClickHintUIClose();
	if (currentMode == Free) Release();
	if (currentMode == Decompose) BreakDown();
	AfterLeaving();
}

static void Report(const Pet &pet, const char *event, const char *key) {
	if (auto *species = CSV::pet_def::Find(pet.ID))
		TalkingDataMoudle::GameMonitorByKeyValuePair(event, key, DescFormat::GetDesc(species->pet_name()));
}

void PetWarehousePanel::Release() {
	std::vector<int> types, ids, nums;
	for (const auto &pet : selectPetList) {
		Pet before = *pet; // taking it out changes it
		if (!WarehouseSystem::Instance->RemoveWarehouse(pet)) continue;
		PetData::GetPetFreeReward(before, types, ids, nums);
		PetRecords::Me->RecordsLostWay(*pet, PetLoseWay::放生);
		Report(*pet, "伙伴放生", "放生");
	}
	if (FileSaveData::Me->GProperty.Vip.IsBuyVIP)
		for (int &num : nums) num *= 2;
	PetData::Pet_Free_Reset_RewardDrop(types, ids, nums);
}

void PetWarehousePanel::BreakDown() {
	constexpr int CulturePoints = 301;
	float points = 0;
	for (const auto &pet : selectPetList) {
		if (!WarehouseSystem::Instance->RemoveWarehouse(pet)) continue;
		points += Points(*pet);
		PetRecords::Me->RecordsLostWay(*pet, PetLoseWay::分解);
		Report(*pet, "伙伴分解", "分解");
	}
	int yield = int(std::nearbyint(points)); // halves to the even neighbour
	DropModule::AddDropProp(PropType::Points, CulturePoints, yield, DropPropWay(0));
	GameHintPanel::InitSuspension(
	    Format(Word(693), PropModule::GetPropName(PropType::Points, CulturePoints) + "*" + AsText(yield)));
}

void PetWarehousePanel::OpenShop() {
	if (auto panel = Open<ShopPanel>()) panel->Init(1, 2, 0);
}

} // namespace Warehouse
