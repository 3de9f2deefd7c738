#include "game/ui/dialogs/Dialog.h"

bool Answering::Answer(std::initializer_list<std::function<void()>> callbacks) {
	int before = fillings;
	for (auto &callback : callbacks)
		if (callback) Guarded("answer of a dialog", callback);
	return fillings == before;
}
