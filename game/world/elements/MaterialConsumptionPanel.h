#pragma once

#include "game/items/costs/Costs.h"
#include "game/ui/dialogs/Dialog.h"

/// Lists what something takes, and asks. It takes nothing itself: the action does.
class MaterialConsumptionPanel : public Dialog<MaterialConsumptionPanel> {
public:
	void Init(std::string Title, std::string Desc, Costs materials, std::function<void()> action);

	void Created() override;

private:
	void OnClickTrue();
	void OnClose() { LoadPanel::ClosePanel(node); }

	Costs materials;
	std::function<void()> callBack;
};
