/*
 * Builds a row with a button for each operation and carries out the one that is chosen, at once or
 * after its bar has run full. The first click locks the choice until the panel is filled again.
 * Both ways end in Finish.
 */
#include "game/ui/dialogs/SelectOperationPanel.h"

#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/SliderChange.h"

COMPONENT_NAME(SelectOperationPanel)

void SelectOperationPanel::Created() {
	Singleton_Simple::Created();
	OnClick("Ret", &SelectOperationPanel::OnClose);
}

void SelectOperationPanel::Init(std::string title, std::vector<Operation> operationList, bool hasRetButton) {
	BeginFilling();
	// Filling the panel from a callback comes after a click, which has left this false.
	ableClick = true;
	SetText("Title", std::move(title));
	At("Ret")->Show(hasRetButton);
	DeleteNoUsePanel::DeleteChild(At("OperationList"), "");
	for (auto &operation : operationList) {
		NodeRef row = PanelUtil::CloneObj(At("OperationItem"), At("OperationList"));
		row->Find<Text>("Button/Text")->text = operation.name;
		// The list is the panel's own copy, so the operation can move into the handler; its name
		// has been read before.
		row->Find<Button>("Button")->click.Add(
		    [this, row, operation = std::move(operation)] { OnClickOperation(row, operation); });
	}
}

void SelectOperationPanel::OnClickOperation(const NodeRef &row, const Operation &operation) {
	if (!ableClick) return;
	ableClick = false;
	if (!operation.enableSlider) {
		Finish(operation.clickCallback);
		return;
	}
	// Rows of an earlier filling may still be among the children while they are dying, and are
	// passed over.
	for (const NodeRef &other : At("OperationList")->Children())
		if (other != row && !other->Dying()) other->Find<Button>("Button")->usable = false;
	row->At("Button")->Show(false);
	row->At("Slider")->Show(true);
	// For this row the bar takes the button's place, and the callback waits until the bar reports
	// its end.
	row->Find<SliderChange>("Slider")->Init(operation.speed,
	                                        [this, callback = operation.clickCallback](NodeRef) { Finish(callback); });
}

void SelectOperationPanel::Finish(const std::function<void()> &callback) {
	// The braces copy the callback, so it outlives a row that it removes by calling Init.
	if (Answer({callback})) OnClose();
}
