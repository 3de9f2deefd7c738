#pragma once

/// Going on as another hero whom the player owns, once in five minutes. Level and belongings stay.
class RoleChange {
public:
	static bool IsOwned(int role);
	/// Whether something comes of choosing him now: a change, or a look into the shop.
	static bool IsReady(int role);
	/// True when he is the hero now; else the player is told why not. One whom he does not own is offered in the shop.
	static bool Use(int role);
};
