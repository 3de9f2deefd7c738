#pragma once

#include <string>

struct Goods;

/// How many of one good the mall or a small shop still sells to this player.
struct Stock {
	static constexpr int Endless = -1;
	int left = Endless, limit = 0;
	int limitType = 0; ///< a LimitType

	static Stock Of(const Goods &goods);
	/// Whether a look among what they bring is the account's already, wherever it came from.
	static bool BringsOwnedLook(const Goods &goods);
	/// Whether he has no use for anything that they bring.
	static bool BringsOnlyNeedless(const Goods &goods);
	bool IsOut() const { return left == 0; }
	/// What is said of goods that are out: who took a gift has claimed it.
	static std::string GoneText(const Goods &goods);
	/// How many can be bought at once, `endless` without a limit; 1 at the least, and for money.
	static int MostAtOnce(const Goods &goods, int endless);
	std::string Text() const;
	/// Whether so many are there; else a toast says why not.
	bool Check(int count) const;
};
