/*
 * Exchanges a typed code for goods. OnClickExchange checks the form of the code on the device,
 * puts up LoadingPanel and sends the code; TakeAnswer removes that panel, tells the player of a
 * refusal or shows the props received. TakeAnswer is static and tests Me, because the answer can
 * come after this panel has closed.
 */
#include "game/shop/offers/gifts/CDKPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/InputField.h"
#include "game/app/Words.h"
#include "game/items/DropModule.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/net/requests/Payload.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"

COMPONENT_NAME(CDKPanel)

namespace {

enum { TryAgain = 2571, WrongCode = 2585, UsedCode };
enum Answers { NoNumber = -1, TokenExpired = 403, ServiceBroken = 500, Accepted = 10000, UsedBefore = 11005 };

bool IsDigit(char c) { return c >= '0' && c <= '9'; }
bool IsLetterOrDigit(char c) { return IsDigit(c) || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }

} // namespace

// Either 16 ASCII letters or digits, or 8 digits: "12345678" passes, "1234567a" does not.
bool CDKPanel::CheckCDK(std::string_view cdk) {
	return (cdk.size() == 16 && std::ranges::all_of(cdk, IsLetterOrDigit)) ||
	       (cdk.size() == 8 && std::ranges::all_of(cdk, IsDigit));
}

void CDKPanel::Created() {
	OnClick("Exchange", &CDKPanel::OnClickExchange);
	OnClick("Ret", [] { LoadPanel::ClosePanel("CDKPanel"); });
}

void CDKPanel::OnClickExchange() {
	std::string code(Trim(Find<InputField>("Code")->Value())); // pasting and keyboards add blanks
	if (!CheckCDK(code)) return Toast(WrongCode);
	Open<LoadingPanel>();
	ServicesDataMethod::CDKExchange(code, TakeAnswer);
}

/// A transfer that failed has its reason in the place of the code.
void CDKPanel::TakeAnswer(const Json &answer) {
	// Comes before the first return, or LoadingPanel would stay open after a refusal.
	LoadPanel::ClosePanel("LoadingPanel");
	int code = answer["code"].Int(NoNumber);
	// An answer without a number in code becomes -1 and is treated as a passing trouble, not as a
	// wrong code.
	if (code == NoNumber || code == TokenExpired || code == ServiceBroken) return Toast(TryAgain);
	if (code != Accepted) return Toast(code == UsedBefore ? UsedCode : WrongCode);
	// Emptied on success alone, so that a refused code can be corrected.
	if (Me) Me->Find<InputField>("Code")->Set("");
	if (!answer.Has("props")) return;

	std::vector<std::string> drops;
	for (const Json &item : NetServices::Payload::ListIn(answer["props"]))
		drops.push_back(DropModule::DropText(item["type"].Int(), item["id"].Int(), item["count"].Int()));
	if (auto reward = Open<ShowRewardPanel>()) reward->Init(Word(Words::LookWhatYouGot), drops, 0, nullptr);
	PurchaseDropModule::SaveNow();
}
