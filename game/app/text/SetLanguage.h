#pragma once

#include "engine/base/Global.h"
#include "engine/base/Signal.h"

#include <string_view>

/// The choice of the language, at the first start and in the settings.
class SetLanguage {
public:
	/// The index of the language that suits the device: 1 for traditional Chinese, 2 (English) for whoever reads no
	/// Chinese, 0 also where the device has no language.
	static int GetLanguage();

	/// The player has named one at the program's start: "zh", "zh-TW" or "en". False for any other.
	static bool Wish(std::string_view name);
	/// Speaks that, or the device's language, until the settings are read, and if they are lost.
	static void Begin();
	/// Makes it the game's setting, once the settings have been read. Without it, what comes before the first title is
	/// in the device's language.
	static void GrantWish();

	/// The player has chosen another one. It holds at once, and every panel that opens from now on comes in it.
	static void Change(int language);
	/// For what is open already and shows texts.
	static Global<Signal<>> changed;
};
