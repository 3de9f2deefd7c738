#pragma once

#include "game/app/Singleton.h"

namespace PeakPVP {

/// Counts down to the first battle of the evening, with each push.
class PeakPVPStartPanel : public Singleton_Simple<PeakPVPStartPanel> {
public:
	void FirstFrame() override;
	void Frame() override;
	void Close();

private:
	int shown = 0;
	float silence = 0; ///< seconds since it changed
};

} // namespace PeakPVP
