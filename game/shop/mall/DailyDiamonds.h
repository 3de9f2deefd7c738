#pragma once

#include <functional>

/// The piggy bank of the account. Its diamonds leave the game service when they go in, and are asked of it again.
/// `changed` is called when the service has agreed.
class PiggyBank {
public:
	static constexpr int Upgrade = 900; ///< function goods
	/// To a service that has never heard of it. From then on it tells at each login what is in there.
	static void Introduce();
	static int GetMaxSaveNum();
	static bool IsInterestDue();
	static int Interest(float factor = 1);

	/// A portion, or as much as there is room for.
	static void Deposit(std::function<void()> changed);
	static void TakeOut(std::function<void()> changed);
	static void ClaimInterest(std::function<void()> changed);
};

/// What the owner of the VIP card gets every day.
class VIPGift {
public:
	static constexpr int Card = 1300;
	static bool IsDue();
	static void Claim(std::function<void()> changed);
};
