#pragma once

#include "game/items/PropInfo.h"
#include "game/modes/museum/raids/records/MuseumCombatProcess.h"
#include "game/ui/dialogs/Dialog.h"

#include <functional>
#include <optional>

namespace DailyBuff {
enum class PushUIEnum : int;
}

namespace Museum {

/// How a whole raid went, and what the player has won by it.
class MuseumIntrusionSettlePanel : public Dialog<MuseumIntrusionSettlePanel> {
public:
	/// `closed` runs after it.
	void Init(const MuseumCombatProcess &raid, const Records<PropInfo> &propList, int intrusionIntegral,
	          std::function<void()> closed = {});
	void Created() override;

private:
	void ShowOutcome(const MuseumCombatProcess &raid);
	void OnClose();

	std::function<void()> callback;
	std::optional<DailyBuff::PushUIEnum> luck; ///< is offered once he has read it
};

}
