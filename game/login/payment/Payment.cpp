/*
 * Holds the one purchase that is under way and finishes it by one of three endings. Begin notes
 * the goods and the time; End, Fail and StayUnconfirmed all go through Leave first and then close
 * the hint panel or open it with their text. RefusalFor stands apart and only compares sums.
 */
#include "game/login/payment/Payment.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/Words.h"
#include "game/login/payment/PayCheck.h"
#include "game/login/payment/PayStateHintPanel.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/save/PlayerData.h"

Global<Signal<>> Payment::Ended;

namespace {

Global<std::optional<ProductID>> underWay;
Global<double> begun; ///< in real seconds

void Leave() {
	PlayerData::Me->isPaying = false;
	// Cleared before Ended is called, so its listeners find nothing under way. The loading panel
	// is closed only if there was a purchase.
	if (std::exchange(*underWay, {})) LoadPanel::ClosePanel("LoadingPanel");
	(*Payment::Ended)();
}

} // namespace

void Payment::Begin(ProductID product) {
	underWay = product;
	begun = Clock::Real();
	PayCheck::Expect(product);
	Open<LoadingPanel>();
}

std::optional<ProductID> Payment::UnderWay() { return *underWay; }

bool Payment::HasJustBegun(ProductID product) {
	constexpr double LongestReport = 60;
	return *underWay == product && Clock::Real() - *begun < LongestReport;
}

void Payment::End() {
	Leave();
	LoadPanel::ClosePanel("PayStateHintPanel");
}

void Payment::Fail(const std::string &reason) {
	Leave();
	if (auto hint = Open<PayStateHintPanel>()) hint->SetIsPayFail(reason);
}

void Payment::StayUnconfirmed() {
	Leave();
	if (auto hint = Open<PayStateHintPanel>()) hint->SetIsUnconfirmed();
}

std::string Payment::RefusalFor(int age, int price, int64_t money) {
	struct Limits {
		int once, month, tooDear, tooMuch; ///< two sums of money and their texts
	};
	constexpr int Youth = 16;
	constexpr Limits OfChildren{50, 200, 1373, 1374}, OfYouths{100, 400, 1375, 1376};
	const Limits &limits = age < Youth ? OfChildren : OfYouths;
	if (price > limits.once) return Format(Word(limits.tooDear), price);
	// The price is in whole units, the money in hundredths. A child of 12 who has spent 18000 and
	// wants goods for 30 is measured against (200 - 30) * 100 = 17000, so he is refused and told
	// 180; with exactly 17000 he would pass.
	if (money > (limits.month - price) * 100) return Format(Word(limits.tooMuch), money / 100);
	return {};
}
