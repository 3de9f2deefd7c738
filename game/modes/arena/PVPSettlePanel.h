#pragma once

#include "engine/base/Json.h"
#include "game/fight/replay/SettlePanel.h"
#include "game/ui/dialogs/Dialog.h"

/// After a fight in the arena. All that it shows has come already.
class PVPSettlePanel : public Dialog<PVPSettlePanel, SettlePanel> {
public:
	/// The service's answer is null when the report did not arrive: then score and rank are as they were.
	void Init(std::shared_ptr<NewFightData> fightData, const Json &answer, int Result);
	void OnClose() override;
};
