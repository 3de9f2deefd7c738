#pragma once

#include "game/ui/dialogs/Dialog.h"

class CountControl;
namespace CSV {
class currency_exchange_def;
}

/// Sells a material for diamonds or gold at a fixed rate, as far as the period's limit and the room at home allow.
class CurrencyExchangePanel : public Dialog<CurrencyExchangePanel> {
public:
	static constexpr int NoLimit = 100000;

	/// A row of currency_exchange_def. Without one the dialog closes again.
	void Init(int id);
	/// How many exchanges can be made now.
	int GetMaxNum() const;

	void Created() override;
	void Frame() override;

private:
	void OnClickTrue();
	/// What was bought in an earlier one counts no longer.
	void BeginPeriod();
	int DayOfRenewal() const;
	/// How many more the period allows.
	int LeftInPeriod() const;
	/// Gives the material, whether the dialog is still open or not.
	static void ExChange(const CSV::currency_exchange_def &row, int count);

	const CSV::currency_exchange_def *row = nullptr;
	Ref<CountControl> count;
};
