#pragma once

#include "engine/base/Global.h"

#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

/// The program around the game on a phone, which carries the store's login, payment and advert calls. A desktop
/// computer has none.
class Host {
public:
	using Argument = std::variant<std::string, int>;

	virtual ~Host() = default;
	/// Calls the host's method of that name. It may throw.
	virtual void Call(std::string_view method, const std::vector<Argument> &arguments) = 0;

	static inline Global<std::shared_ptr<Host>> Me;
};
