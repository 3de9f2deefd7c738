#pragma once

#include "game/items/PropInfo.h"
#include "game/ui/dialogs/Dialog.h"

#include <functional>

/// One thing that the player carries on an expedition: he uses it, or chooses how many to throw away. What becomes of
/// them is up to whoever opened it. Opened by its name only.
class OutMapUsePropPanel : public Dialog<OutMapUsePropPanel> {
public:
	using Callback = std::function<void(int count)>;
	void Init(const PropInfo &prop, Callback sellCallback, Callback useCallback);

	void Created() override;

private:
	void OpenSell();
	void ShowWeight(int count);
	void Finish(Callback &callback, int count);

	PropInfo _propData;
	Callback sellCallback, useCallback;
};
