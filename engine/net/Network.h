#pragma once

/// The device's connection to the world.
namespace Network {

/// Whether there is a network besides the device's own.
bool Reachable();
/// What Reachable says for the rest of this game, whatever the device has: a service on this machine is as good as a
/// network, and a player may want none.
void Pretend(bool reachable);
/// Whether there is to be none. Every transfer then fails at once.
bool IsCut();

} // namespace Network
