#pragma once

#include "game/app/Singleton.h"
#include "game/ui/dialogs/Dialog.h"

class CountControl;

/// Asks how many, from one count to another.
class QuantityControlPanel : public Singleton_Simple<QuantityControlPanel>, Answering {
public:
	/// A start count outside the range is shown as it is, but never chosen.
	void Init(std::string title, int count, int minCount, int maxCount, std::function<void(int)> callback);

	void Created() override;

private:
	void OnClickConfirm();
	void OnClose() { LoadPanel::ClosePanel(node); }

	Ref<CountControl> control;
	std::function<void(int)> callback;
};
