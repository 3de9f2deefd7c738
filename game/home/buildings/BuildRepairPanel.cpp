/*
 * Shows the wear of one building and lets it be repaired for materials or through an advert. Init
 * comes first: it takes a shared hold on the record and fills the panel, and until then taps on
 * repair, materials and advert do nothing. A repair for materials runs as a task behind a bar and
 * calls BuildingWork::Repair when the bar is full; then the panel is filled anew and the opener is
 * told through the signal.
 */
#include "game/home/buildings/BuildRepairPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/BuildingWork.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/home/buildings/MaterialListInfoPanel.h"
#include "game/home/buildings/Sleep.h"
#include "game/home/buildings/WorkBar.h"
#include "game/items/costs/CostLine.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/adverts/AdvertisementHintPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/device_def.h"

COMPONENT_NAME(BuildRepairPanel)

namespace {

enum {
	RepairIt = 127,
	AboutWear = 129,
	NeedsNoRepair = 130,
	Materials = 131,
	MaterialsTitle = 336,
	Repairing = 369,
	NotBuilt = 371,
	Durability = 534,
	BoughtBonus = 590,
	AboutCrystalWear = 607,
	AdvertHint = 1074,
	WatchAdvert = 1084
};

float BoughtFor(int deviceType) {
	return deviceType == DeviceType::Bed       ? Sleep::BoughtBonus()
	       : deviceType == DeviceType::Crystal ? float(FileSaveData::Me->GProperty.functionAccess.CrystalPara)
	                                           : 0;
}

} // namespace

void BuildRepairPanel::Created() {
	SetText("Repair/Text", Word(RepairIt));
	SetText("ViewAds/Text", Word(WatchAdvert));
	SetText("ViewAds/Hint", Word(AdvertHint));
	SetText("Progress/Text", Word(Repairing));
	OnClick("Repair", &BuildRepairPanel::OnClickRepair);
	OnClick("Material/ClickScope", &BuildRepairPanel::OnClickMaterial);
	OnClick("ViewAds", &BuildRepairPanel::OnClickViewAds);
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
}

bool BuildRepairPanel::IsCrystal() const { return RepairBuild->Type == DeviceType::Crystal; }

void BuildRepairPanel::Init(FunctionBuild *build) {
	// Only a building of the player's list that has a row is accepted, which is why the row can be
	// read below without a test.
	RepairBuild = BuildGenerate::Hold(build);
	if (!RepairBuild) return LoadPanel::ClosePanel(node);
	// A repair still running for the building shown before would otherwise end on the new one.
	Stop(work);
	const auto &row = *CSV::device_def::Find(build->ID);
	Find<Image>("Icon")->sprite = LoadSprite::GetDeviceIcon(row.res_id());
	SetText("Title", DescFormat::GetDesc(row.device_name()));
	SetText("Desc", DescFormat::GetDesc(row.device_desc()));
	float bonus = BoughtFor(row.device_type());
	SetText("Bonus", bonus > 0 ? Word(BoughtBonus) + AsText(bonus) : "");
	At("Progress")->Show(false);
	ShowWear();
	ShowMaterials();
	ShowButtons(true);
}

void BuildRepairPanel::ShowWear() {
	if (!RepairBuild->IsBuild) return SetText("Wear", Word(NotBuilt));
	// The percentage is cut, not rounded: 0.996 reads as 99%, so a slightly worn building does not
	// look whole.
	int percent = Truncate(BuildingWork::Condition(*RepairBuild) * 100);
	SetText("Wear", Format("{0}{1}/{2}{3}{4}%{5}\n{6}", Word(Durability), RepairBuild->Durable,
	                       BuildingWork::Capacity(*RepairBuild), Word(Words::OpenBracket), percent,
	                       Word(Words::CloseBracket), Word(IsCrystal() ? AboutCrystalWear : AboutWear)));
}

bool BuildRepairPanel::TakesMaterials() const { return !IsCrystal() && BuildingWork::NeedsRepair(*RepairBuild); }

void BuildRepairPanel::ShowMaterials() {
	SetText("Material/Text", Word(Materials) + Word(Words::Colon));
	SetText("NoRepair", TakesMaterials() ? "" : Word(NeedsNoRepair));
	// This is for the look of the buttons; their handlers test for themselves whether there is
	// anything to repair.
	for (auto *button : {"Repair", "ViewAds"}) ShowAsReady(At(button), BuildingWork::NeedsRepair(*RepairBuild));
	Find<CostList>("Material")->Show(BuildingWork::RepairCosts(*RepairBuild));
}

void BuildRepairPanel::ShowButtons(bool isIdle) {
	// The way back is hidden as well while the bar runs, so the panel cannot be left by it in the
	// middle of a repair.
	for (auto *button : {"Repair", "ViewAds", "Ret"}) At(button)->Show(isIdle);
	At("Material")->Show(isIdle && TakesMaterials());
}

void BuildRepairPanel::OnClickRepair() {
	if (!RepairBuild) return;
	if (!BuildingWork::NeedsRepair(*RepairBuild)) return Toast(NeedsNoRepair);
	// The crystal is turned away with the same notice as missing materials. The advert makes no
	// such exception.
	if (IsCrystal() || !BuildingWork::RepairCosts(*RepairBuild).AreMet()) return Toast(Costs::NotEnough);
	ShowButtons(false);
	work = Run(Work(CSV::device_def::Find(RepairBuild->ID)->repair_time()));
}

Task BuildRepairPanel::Work(int seconds) {
	co_await FillWorkBar(At("Progress"), seconds);
	// This must be cleared before Init, which stops whatever work holds and would otherwise stop
	// this very task before the signal is sent.
	work = {};
	// The materials were counted before the wait and may have gone since, so the result counts
	// here and not the earlier test.
	if (!BuildingWork::Repair(*RepairBuild)) Toast(Costs::NotEnough);
	Init(RepairBuild.get());
	repaired();
}

void BuildRepairPanel::OnClickMaterial() {
	if (!RepairBuild) return;
	if (auto list = Open<MaterialListInfoPanel>())
		list->Init(Word(MaterialsTitle), BuildingWork::RepairCosts(*RepairBuild));
}

void BuildRepairPanel::OnClickViewAds() {
	if (!RepairBuild) return;
	if (!BuildingWork::NeedsRepair(*RepairBuild)) return Toast(NeedsNoRepair);
	// The advert learns by this id which building it is for, so it is set before asking.
	PlayerData::Me->ThisAdvertisementInfo->BuildID = RepairBuild->ID;
	AdvertisementHintPanel::Ask(AdvertisementType::建筑修复);
}
