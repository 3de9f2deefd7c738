#pragma once

/// The rules of the hero.
class Hero {
public:
	/// After an interruption: he goes on if he is not yet where he wants to be.
	static void SetMoveState();
};
