#pragma once

#include "game/app/Singleton.h"
#include "game/ui/dialogs/Dialog.h"

class CountControl;

/// Asks how many, from 0 to a given count; also who cancels is told of the count. Opened by its name only.
class InputCountPanel : public Singleton_Simple<InputCountPanel>, Answering {
public:
	using Callback = std::function<void(int)>;

	void Init(std::string title, int currentCount, int maxCount, Callback trueCallbak, Callback falseCallback);

	void Created() override;

private:
	void OnClickTrue() { Finish(trueCallbak); }
	void OnClickFalse() { Finish(falseCallback); }
	void Finish(Callback callback);

	Ref<CountControl> control;
	Callback trueCallbak, falseCallback;
};
