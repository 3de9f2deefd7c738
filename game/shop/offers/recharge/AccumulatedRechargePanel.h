#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace CSV {
class accumulated_recharge_def;
}

/// The event that rewards what the account has paid. The game service tells at login how much that is, and until when
/// the event lasts, and it confirms each tier before it is given.
class AccumulatedRechargePanel : public Dialog<AccumulatedRechargePanel> {
public:
	using Tier = CSV::accumulated_recharge_def;

	static bool IsShow();
	/// Whether a reward waits, or the event was not looked at today.
	static bool IsShowRedPoint();
	enum Extra { OfTier = 1, OfExchange };
	/// Has the service agree to a tier or an exchange that is worth asking about.
	static void AskForExtra(Extra type, int id, std::function<void()> agreed);

	void Created() override;
	void FirstFrame() override;
	void Frame() override;

private:
	void InitRight();
	void AddTier(const Tier &tier);
	void InitLeft();
	static void OnClickReceive(const Tier &tier);
	static void ReceiveDrop(const Tier &tier);

	int shownTotal = 0, picture = 0;
	float pictureTime = 0;
};
