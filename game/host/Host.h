#pragma once

#include "engine/base/Global.h"
#include "engine/base/Signal.h"

#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

/// The program around the game, which carries the store's login, payment and advert calls. On a desktop computer that
/// is `DeskHost`.
class Host {
public:
	using Argument = std::variant<std::string, int>;

	virtual ~Host() = default;
	/// Calls the host's method of that name. It may throw.
	virtual void Call(std::string_view method, const std::vector<Argument> &arguments) = 0;
	/// Whether an app with that package name is installed.
	virtual bool HasApp(std::string_view package) const { return false; }

	static inline Global<std::shared_ptr<Host>> Me;
	static inline Global<bool> isInFront; ///< a screen of the host lies over the game
	/// What the host tells the game, on the main thread: the name of the message, and its text.
	static inline Global<Signal<std::string_view, std::string_view>> Messages;
};
