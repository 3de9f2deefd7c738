#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

/// The store channel for which the game runs, and what follows from it.
namespace Stores {

inline constexpr const char *Desk = "110"; ///< the desktop's own

const std::string &Name();
bool Is(std::initializer_list<std::string_view> names);
inline bool IsDesk() { return Is({Desk}); }
/// The player logs in at the game's own account service, and not at his store.
inline bool HasOwnAccounts() { return Is({"IOS", "TAPTAP", "3839", "TARVIK"}); }
inline bool HasStoreLogin() { return Is({"HUAWEI", "VIVO", "OPPO", "MI", "HONOR"}); }
/// Elsewhere the game knows no account that could pay or be changed.
inline bool HasLogin() { return HasOwnAccounts() || HasStoreLogin() || IsDesk(); }
/// The game service makes the order, and WeChat or the desk host takes the money.
inline bool PaysByOrder() { return Is({"TAPTAP", "3839", "TARVIK", Desk}); }

} // namespace Stores
