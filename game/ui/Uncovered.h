#pragma once

#include "engine/base/Global.h"
#include "engine/base/Signal.h"

/// What a screen shows may change in others that lie over it. When one of those has closed, it draws itself anew; it
/// says so once, in `Created`:
///
///     Uncovered::screens->Add(*this, [this] { Refresh(); });
class Uncovered {
public:
	static Global<Signal<>> screens;
	/// A screen has closed. The others hear of it in the next frame, once.
	static void Tell();
};
