#pragma once

#include "engine/base/Global.h"
#include "engine/base/Signal.h"
#include "engine/ui/Text.h"

#include <functional>
#include <string>

/// What a screen shows may have changed when another one above it has closed, when goods have come and when another date
/// has begun. It then draws itself anew, and says so once, in `Created`:
///
///     Uncovered::screens->Add(*this, [this] { Refresh(); });
///
/// A single text can do so alone:
///
///     Uncovered::Keep(Find<Text>("Owned"), [item] { return Word(Words::YouHave) + AsText(item.Owned()); });
class Uncovered {
public:
	static Global<Signal<>> screens;
	/// One of these has happened. All open screens hear of it in the next frame, once.
	static void Tell();
	/// Shows these words now, and from now on as soon as they have changed, unless others stand there by then. They may
	/// use values only, nothing that could be gone.
	static void Keep(const Ref<Text> &text, std::function<std::string()> words);
};
