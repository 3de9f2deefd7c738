#pragma once

#include <string>

/// The number by which a request knows its own signed answer.
class RequstToken {
public:
	/// With a new value of seven digits.
	RequstToken() : RequstToken(Draw(1000000, 9999999)) {}
	explicit RequstToken(int value) : currentRequstToken(value) {}

	std::string Token() const { return std::to_string(currentRequstToken); }
	/// The next renewal gives the present value once more.
	void BackupToken() { backRequstToken = currentRequstToken; }
	void Renew();

	/// Chance for tokens and fillers, from `low` on and below `high`. It is not the game's: a play goes the same way
	/// with and without a network, and a game with the same seed does not repeat the tokens of the one before.
	static int Draw(int low, int high);

private:
	int currentRequstToken, backRequstToken = -1;
};
