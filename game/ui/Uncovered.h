#pragma once

#include "engine/base/Global.h"
#include "engine/base/Signal.h"
#include "engine/ui/Text.h"

#include <functional>
#include <string>

/// What a screen shows may change in others that lie over it. When one of those has closed, it draws itself anew; it
/// says so once, in `Created`:
///
///     Uncovered::screens->Add(*this, [this] { Refresh(); });
///
/// A single text can do so alone:
///
///     Uncovered::Keep(Find<Text>("Owned"), [item] { return Word(Words::YouHave) + AsText(item.Owned()); });
class Uncovered {
public:
	static Global<Signal<>> screens;
	/// A screen has closed. The others hear of it in the next frame, once.
	static void Tell();
	/// Shows these words now, and from now on as soon as they have changed, unless others stand there by then. They may
	/// use values only, nothing that could be gone.
	static void Keep(const Ref<Text> &text, std::function<std::string()> words);
};
