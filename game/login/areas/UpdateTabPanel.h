#pragma once

#include "engine/ui/Panel.h"
#include "game/net/updates/DataTabUpdate.h"

/// Fetches the newer tables that the login has named, as often as the player likes to try, and goes on with them.
class UpdateTabPanel : public Panel {
public:
	void FirstFrame() override { Run(Download()); }

private:
	Task Download();
	DataTabUpdate dataTabUpdate;
};
