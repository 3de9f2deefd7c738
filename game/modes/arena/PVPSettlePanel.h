#pragma once

#include "engine/base/Json.h"
#include "engine/base/Shared.h"
#include "game/fight/replay/SettlePanel.h"
#include "game/ui/dialogs/Dialog.h"

/// After a fight in the arena. All that it shows has come with the service's answer, which may arrive while it is open.
class PVPSettlePanel : public Dialog<PVPSettlePanel, SettlePanel> {
public:
	/// The answer is null as long as the report has not arrived: then score and rank are as they were. A text says that
	/// the fight does not count.
	void Init(std::shared_ptr<NewFightData> fightData, Shared<Json> answer, int Result);
	void Frame() override;
	void OnClose() override;

private:
	void Refresh();

	Shared<Json> answer;
	bool isTold = true;
};
