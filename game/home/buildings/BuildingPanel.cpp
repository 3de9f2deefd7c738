/*
 * Runs the strip at the top of a building's panel, from which it is built, upgraded or sent to
 * repair. ShowBuilding must have succeeded first; it holds the record, and InitTop draws what the
 * present state allows. A tap on the button tests the costs and starts Work, which takes the step
 * when its bar is full and then calls AfterStep. Ways() supplies the switches by which the conduct
 * varies, such as whether taps are turned away during work.
 */
#include "game/home/buildings/BuildingPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/BuildRepairPanel.h"
#include "game/home/buildings/BuildingWork.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/home/buildings/MaterialListInfoPanel.h"
#include "game/home/buildings/WorkBar.h"
#include "game/items/costs/CostLine.h"
#include "game/ui/ListenMouseClick.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/device_def.h"

namespace {

enum { StepMaterials = 335, Build = 370, TopLevel = 546, BuildItFirst = 588, IsGoingUp = 10900 };

} // namespace

void BuildingPanel::Created() {
	OnClick("Top/Button", &BuildingPanel::OnClickLvUp);
	OnClick("Top/Matrial/ClickScope", &BuildingPanel::OnClickLvUpMaterial);
	OnClick("Top/BuildIcon", &BuildingPanel::OnClickBuildIcon);
	OnClick("Ret", &BuildingPanel::OnClickRet);
	SetText("NoBuild/Button/Text", Word(Words::Confirm));
	OnClick("NoBuild/Button", [this] {
		// Confirming just puts the notice away and uncovers the body; the building stays unbuilt.
		if (Accepts()) ShowSite(false);
	});
}

// The row is looked up each time because a step can change the id. ThisBuild must be set; Hold has
// made sure that its row exists.
const CSV::device_def &BuildingPanel::Device() const { return *CSV::device_def::Find(ThisBuild->ID); }

bool BuildingPanel::ShowBuilding(FunctionBuild *build) {
	auto held = BuildGenerate::Hold(build);
	if (!held) {
		Toast(NotBuilt);
		LoadPanel::ClosePanel(node);
		return false;
	}
	// Work on the building shown before must end here, or its step would be taken on the new one.
	// InitTop also asks whether work is running, so it comes later.
	Stop(work);
	ThisBuild = held;
	SetText("Title", DescFormat::GetDesc(Device().device_name()));
	ShowSite(!ThisBuild->IsBuild);
	Find<Image>("NoBuild/Picture")->sprite = LoadSprite::GetDevice(Device().res_id());
	At("Top/LvUpSlider")->Show(false);
	InitTop();
	return true;
}

/// The notice that it is not built stands in the place of all that lies below the strip.
void BuildingPanel::ShowSite(bool isSite) {
	At("NoBuild")->Show(isSite);
	At(Ways().body)->Show(!isSite);
}

void BuildingPanel::InitTop() {
	bool isAtTop = BuildingWork::IsAtTop(*ThisBuild);
	Find<Image>("Top/BuildIcon/Image")->sprite = LoadSprite::GetDeviceIcon(Device().res_id());
	SetText("Top/Text", isAtTop ? DescFormat::GetDesc(Device().device_desc()) : "");
	// At the top level the button names that level; below it, the word depends on whether the next
	// step is an upgrade or the first building.
	SetText("Top/Button/Text", Word(isAtTop ? TopLevel : ThisBuild->IsBuild ? Words::Upgrade : Build));
	ShowAsTab(At("Top/Button"), !isAtTop && !ThisBuild->IsBuild);
	ShowAsReady(At("Top/Button"), !isAtTop);
	At("Top/Button")->Show(!IsWorking() && !IsBusy());
	bool waits = Ways().isGuarded && IsWorking(); // then a tap does nothing
	At("Ret")->Show(!waits && !IsBusy());
	At("NoBuild/Button")->Show(!waits);
	SetText("NoBuild/Hint", Word(IsWorking() ? IsGoingUp : BuildItFirst));
	At("Top/Matrial")->Show(!isAtTop && !IsWorking() && !IsBusy());
	Find<CostList>("Top/Matrial")->Show(BuildingWork::StepCosts(*ThisBuild));
}

void BuildingPanel::Frame() {
	if (!ThisBuild) return;
	// Read anew in each frame, so wear and repairs show without anyone calling. A condition of
	// 0.505 reads as 50%.
	SetText("Top/BuildIcon/Text",
	        ThisBuild->IsBuild ? AsText(Truncate(BuildingWork::Condition(*ThisBuild) * 100)) + "%" : "");
	At("Top/BuildIcon/Hint")->Show(Ways().showsRepairMark && ThisBuild->Durable < 1);
}

bool BuildingPanel::Accepts() const {
	// An unguarded panel accepts taps even during work, which is why OnClickLvUp asks about
	// running work on its own.
	return !Ways().isGuarded || (!IsWorking() && ListenMouseClick::GetButtonIsCanClick());
}

void BuildingPanel::OnClickLvUp() {
	if (!ThisBuild || IsBusy() || IsWorking() || BuildingWork::IsAtTop(*ThisBuild) || !Accepts()) return;
	// Wear is tested before the costs, so a worn-out building gets that notice even when materials
	// are missing too.
	if (Ways().needsDurability && ThisBuild->Durable < 1) return Toast(BuildingWork::WornOut);
	if (!BuildingWork::StepCosts(*ThisBuild).AreMet()) return Toast(Costs::NotEnough);
	// The task is stored before ShowMaterials, so that what is drawn there can already count the
	// step as running.
	work = Run(Work());
	ShowMaterials();
}

Task BuildingPanel::Work() {
	co_await FillWorkBar(At("Top/LvUpSlider"), Device().upgrade_time());
	// Cleared before AfterStep, so that the panel no longer counts as working and a call of
	// ShowBuilding from there would not stop this task.
	work = {};
	// The costs were met when the bar started but may not be now. AfterStep follows either way, so
	// the panel leaves its working state after a failure too.
	if (!BuildingWork::TakeStep(*ThisBuild)) Toast(Costs::NotEnough);
	AfterStep();
}

void BuildingPanel::OnClickLvUpMaterial() {
	if (!ThisBuild || IsBusy() || !Accepts()) return;
	// A guarded panel keeps the list shut while the guide is open.
	if (Ways().isGuarded && LoadPanel::PanelIsActive("GuidePanel")) return;
	if (auto list = Open<MaterialListInfoPanel>()) list->Init(Word(StepMaterials), BuildingWork::StepCosts(*ThisBuild));
}

void BuildingPanel::OnClickBuildIcon() {
	if (!ThisBuild || IsBusy() || !Accepts()) return;
	auto repair = Open<BuildRepairPanel>();
	if (!repair) return;
	repair->Init(ThisBuild.get());
	// This panel may be gone by the time the repair ends, so the callback keeps a Ref and tests it
	// instead of capturing this.
	repair->repaired.Set([self = Ref<BuildingPanel>(this)] {
		if (self) self->ShowMaterials();
	});
}

void BuildingPanel::OnClickRet() {
	if (Accepts()) LoadPanel::ClosePanel(node);
}
