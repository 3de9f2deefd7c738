#pragma once

#include "game/items/PropInfo.h"
#include "game/ui/dialogs/Dialog.h"

class BagShelf;

/// Packing for an expedition: the things at home on the left, the expedition's bag on the right. Opened by its name
/// only.
class OutChoosePropPanel : public Dialog<OutChoosePropPanel> {
public:
	void Init(int Map);

	void Created() override;

private:
	void ShowBoth();
	void Choose(const std::shared_ptr<PropInfo> &item, bool intoBag);
	void AskHowMany(const std::shared_ptr<PropInfo> &item, bool intoBag);
	void Move(const std::shared_ptr<PropInfo> &item, int count, bool intoBag);
	void OnClickGo();
	void OnClickReset();

	int GoMapID = 0;
	Ref<BagShelf> home, bag;
};
