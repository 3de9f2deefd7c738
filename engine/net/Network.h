#pragma once

/// The device's connection to the world.
namespace Network {

/// Whether there is a network besides the device's own.
bool Reachable();
/// For tests: what Reachable says for the rest of this game.
void Pretend(bool reachable);

} // namespace Network
