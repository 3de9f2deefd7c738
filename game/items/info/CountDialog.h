#pragma once

#include "engine/ui/Panel.h"

#include <functional>
#include <string>

class CountControl;

/// Asks how many of an item, in a box over the pop-up that tells about it. Says with each count what it brings.
class CountDialog : public Panel {
public:
	struct Question {
		std::string title;
		int owned = 1;
		int most = 1;
		bool single = false; ///< there is only one: nothing to choose
		std::function<std::string(int count)> describe;
		std::function<void(int count)> confirm;
	};
	void Open(Question next);
	void Close() { node->Show(false); }

	void Created() override;

private:
	void Describe();
	void OnClickTrue();

	Question question;
	Ref<CountControl> count;
};
