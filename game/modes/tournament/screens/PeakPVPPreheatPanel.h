#pragma once

#include "game/app/Singleton.h"

#include <functional>

namespace PeakPVP {

/// Shows who meets, until two blades have crossed. Then the fight begins.
class PeakPVPPreheatPanel : public Singleton_Simple<PeakPVPPreheatPanel> {
public:
	void Init(std::function<void()> fight);
	void Frame() override;

private:
	std::function<void()> callback;
};

} // namespace PeakPVP
