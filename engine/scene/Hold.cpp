#include "engine/scene/Hold.h"

#include "engine/base/Global.h"

namespace Clock {

/// What all holds share.
static Global<std::weak_ptr<void>> held;

void Hold::Begin() {
	share = held->lock();
	if (!share) held = share = std::make_shared<char>();
}

bool Hold::IsOn() { return !held->expired(); }

} // namespace Clock
