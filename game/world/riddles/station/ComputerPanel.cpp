/*
 * Runs the computer's menu of three options and its log view. A click on a tile only marks it in
 * TagIndex; the Choose button then acts on the marked one. What has been done is recorded in
 * ChapterIIOptimizationData, which also tells whether the evolving device is spent.
 */
#include "game/world/riddles/station/ComputerPanel.h"

#include "game/ui/Toast.h"
#include "game/world/OpenMap.h"
#include "game/world/riddles/ChapterIIOptimizationData.h"
#include "game/world/riddles/station/EvolvePanel.h"

COMPONENT_NAME(ComputerPanel)

namespace {

enum : int { FirstOption = 3601, Choose = 3604, DoorsOpen = 3610, ResearchLog = 3611, DeviceSpent = 3620 };

/// The device works once; a toast says when that is over.
bool TellIfSpent() {
	bool isSpent = ChapterIIOptimizationData::Instance->IsFinishProcedure(ProcedureType::DragonEvolves);
	if (isSpent) Toast(DeviceSpent);
	return isSpent;
}

} // namespace

void ComputerPanel::Created() {
	for (Option option : {Evolution, Logs, Doors}) {
		std::string path = Format("Menu/{0}", int(option));
		// The texts follow the order of the options: Evolution takes 3601, Logs 3602 and Doors
		// 3603.
		SetText(path + "/Text", Word(FirstOption + (option - Evolution)));
		OnClick(path, [this, option] {
			Select(option);
			if (option == Evolution) TellIfSpent();
		});
	}
	SetText("Menu/Choose/Text", Word(Choose));
	SetText("Log/Viewport/Content/Desc", Word(ResearchLog));
	OnClick("Menu/Choose", &ComputerPanel::OnChoose);
	OnClick("Ret", &ComputerPanel::OnClose);
	Select(Evolution);
}

void ComputerPanel::Select(Option chosen) {
	TagIndex = chosen;
	for (Option option : {Evolution, Logs, Doors}) {
		NodeRef tile = At(Format("Menu/{0}", int(option)));
		tile->scale = Vec3(1, 1, 1) * (option == chosen ? 1.1f : 1);
		tile->At("Chosen")->Show(option == chosen);
	}
}

void ComputerPanel::ShowLog(bool isShown) {
	At("Menu")->Show(!isShown);
	At("Log")->Show(isShown);
}

void ComputerPanel::OnChoose() {
	auto record = ChapterIIOptimizationData::Instance;
	switch (TagIndex) {
	case Evolution:
		if (TellIfSpent()) return;
		// Before "::" only types and namespaces are looked up, so this Computer comes from the
		// class Evolution, although the enumerator hides that name elsewhere in the panel.
		if (auto device = Open<EvolvePanel>()) device->Init(record->GetEvolveData(), Evolution::Computer);
		return;
	case Logs: ShowLog(true); return record->AddFinishProcedureType(ProcedureType::ReadLogs);
	case Doors:
		Toast(DoorsOpen);
		record->AddFinishProcedureType(ProcedureType::PassGate);
		return OpenMap::Refresh();
	}
}

void ComputerPanel::OnClose() {
	// From the log the same button leads back to the menu, and only from there does it close the
	// panel.
	if (At("Log")->Shown()) return ShowLog(false);
	LoadPanel::ClosePanel(node);
}
