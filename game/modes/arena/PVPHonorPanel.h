#pragma once

#include "game/ui/dialogs/Dialog.h"

struct LoadRankInfo;

/// The ten best of the arena's last period. A tap shows their line-ups.
class PVPHonorPanel : public Dialog<PVPHonorPanel> {
public:
	void Init(const LoadRankInfo &rankinfo);
	void Created() override;
};
