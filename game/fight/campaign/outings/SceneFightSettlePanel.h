#pragma once

#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/replay/SettlePanel.h"
#include "game/ui/dialogs/Dialog.h"

/// After a formation fight on a map, and any other that has no settlement of its own. A win offers more fights against
/// the same herd.
class SceneFightSettlePanel : public Dialog<SceneFightSettlePanel, SettlePanel> {
public:
	/// A win gives the event's drop.
	void Init(int EventID, int ResultID, std::shared_ptr<NewFightData> data);

private:
	void OnClickAutomstic();
	void AutomsticCallBack(int num);
};
