#include "engine/base/Global.h"

// A plain pointer, set before any constructor of another file runs.
static constinit GlobalBase *first = nullptr;

GlobalBase::GlobalBase() : next(first) {
	if (first) first->previous = this;
	first = this;
}

GlobalBase::~GlobalBase() {
	if (next) next->previous = previous;
	if (previous) previous->next = next;
	else first = next;
}

void StopThreads() {
	for (GlobalBase *global = first; global; global = global->next) global->Stop();
}

void ResetGlobals() {
	StopThreads();
	for (GlobalBase *global = first; global; global = global->next) global->Reset();
}
