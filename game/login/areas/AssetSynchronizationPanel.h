#pragma once

#include "engine/ui/Panel.h"

class Json;

/// Tells the game service what was bought on a device of which it has no backup.
class AssetSynchronizationPanel : public Panel {
public:
	/// How often each of the goods that last was bought, by product id.
	static Json AssetDic();

	void FirstFrame() override { Run(Report()); }

private:
	Task Report();
	void OnClickFinish(bool isDone);
};
