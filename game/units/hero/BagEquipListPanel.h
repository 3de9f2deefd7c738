#pragma once

#include "engine/base/Signal.h"
#include "game/items/OperationPlace.h"
#include "game/items/PropInfo.h"
#include "game/ui/dialogs/Dialog.h"

/// Shows the equipment of one type that lies in a bag, for an empty place of the hero. Choosing a piece tells about it
/// and offers to put it on or sell it.
class BagEquipListPanel : public Dialog<BagEquipListPanel> {
public:
	/// The type is the place plus one.
	void Init(int EquipType, OperationPlace operationPlace);
	void InitEquipList();

	void Created() override;

private:
	void OnClickEquipItem(const std::shared_ptr<PropInfo> &piece);
	void OnClose();

	int ThisEquipType = 0;
	OperationPlace operationPlace{};
};
