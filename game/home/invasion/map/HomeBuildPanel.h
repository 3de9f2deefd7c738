#pragma once

#include "game/home/invasion/InvasionDialog.h"

struct HomeBuildInfo;

/// Tells about a home building: what it produces or protects, and what it can take.
class HomeBuildPanel : public InvasionDialog<HomeBuildPanel> {
public:
	void Init(HomeBuildInfo &h);

	void Created() override;

private:
	void InitAttrib(HomeBuildInfo &h);
};
