#pragma once

/// The picture with which a player shows how he does on the islands.
namespace IslandsPlunder::IslandsShare {

void Show();

} // namespace IslandsPlunder::IslandsShare
