/*
 * Runs the callbacks in order and compares the count of fillings: if one of them filled the dialog
 * again, 3 has become 4 and it must stay open.
 */
#include "game/ui/dialogs/Dialog.h"

#include "game/ui/PutAside.h"

bool Answering::Answer(std::initializer_list<std::function<void()>> callbacks) {
	int before = fillings;
	PutAside::Following following;
	for (auto &callback : callbacks)
		if (callback) Guarded("answer of a dialog", callback);
	return fillings == before;
}
