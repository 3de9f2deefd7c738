#pragma once

#include "game/app/Singleton.h"

#include <string>

namespace PeakPVP {

/// Asks the player to wait for the next battle, and closes when none can come any more.
class PeakPVPAwaitPanel : public Singleton_Simple<PeakPVPAwaitPanel> {
public:
	/// What he waits for, in other words than the usual ones.
	void Init(std::string text) { desc = std::move(text); }
	void Created() override;
	void Frame() override;

private:
	std::string desc;
	float timer = 0, updateTimer = 0;
};

} // namespace PeakPVP
