/*
 * Sends requests to the game service and sorts out their answers. Simple ones go through Asks with
 * a row and a callback; those that need a purpose, a repetition or their own way with refusals
 * build an HttpRequest. Answers are told apart by their code, and a null answer means that none
 * came. Request tokens are kept here by type, and the notices that interrupt a session are opened
 * from here as well.
 */
#include "game/net/ServicesDataMethod.h"

#include "engine/base/Jobs.h"
#include "game/app/Words.h"
#include "game/host/Stores.h"
#include "game/login/accounts/AreaData.h"
#include "game/login/accounts/FinalNotices.h"
#include "game/modes/arena/ChallengesSystemData.h"
#include "game/modes/arena/PVPModule.h"
#include "game/modes/arena/WildKingMainPanel.h"
#include "game/net/requests/Payload.h"
#include "game/net/requests/TokenReset.h"
#include "game/save/FileSaveData.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/mall/BuyShopHintPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"

#include <map>

using namespace NetServices;

Global<bool> ServicesDataMethod::consumeDiamondFinish;
Global<Signal<DiamondBuyType, int>> ServicesDataMethod::diamondsPaid;
Global<bool> ServicesDataMethod::IsStartUp;

namespace {

enum { NoOpponent = 2614 };
constexpr int LoggingIn = 1, MostLoginRepeats = 5;

Global<std::map<std::string, RequstToken>> requstTokenDic;
Global<int> ReportTimes; ///< repeats in a row of the login's report

Json AreaRequest() { return Payload::Filler().Set("openID", AreaData::Instance->openID); }

} // namespace

// The login

void ServicesDataMethod::GetAreaInfo(Callback callback) { Asks{Rows::GetAreaInfo}(AreaRequest(), std::move(callback)); }

void ServicesDataMethod::SelectArea(int areaID, Callback callback) {
	Asks{Rows::SelectArea}(AreaRequest().Set("areaID", areaID), std::move(callback));
}

void ServicesDataMethod::ReportLogin() {
	Asks{Rows::reportLogout}(LoggingIn, [](const Json &answer) {
		// Success sets the count back, so up to five repeats follow a first failed report, six in
		// a row. After that the count stays at 5, and later failures are not repeated until a
		// report succeeds.
		if (CodeOf(answer) == Codes::Done) {
			ReportTimes = 0;
		} else if (*ReportTimes < MostLoginRepeats) {
			++*ReportTimes;
			OnMain(ReportLogin);
		}
	});
}

void ServicesDataMethod::reportPlayerInfo() { Asks{Rows::reportPlayerInfo}(); }

/// Only the last tap counts, and no longer than the screen is covered: then the player is told that nothing came, and
/// perhaps buys it again.
void ServicesDataMethod::SpecialRequire(std::function<void()> callback, std::function<void()> failed) {
	// With neither a store login nor a user id, the callback runs at once and nothing is sent.
	if (!Stores::HasLogin() && FileSaveData::UserID().empty()) return callback ? callback() : void();
	static Global<int> gates;
	// Each call takes the next number, and only the latest may succeed. After two taps the numbers
	// are 1 and 2: the answer to 1 runs its failed, even if it is good, and only the answer to 2
	// can run its callback.
	auto answered = [callback = std::move(callback), failed = std::move(failed), gate = ++*gates](const Json &answer) {
		bool isGood = CodeOf(answer) == Codes::Done;
		// A purchase never fails without a word. Of no answer he has been told.
		if (!isGood && !answer.IsNull()) HttpRequest::ShowRefusal(answer);
		const auto &next = isGood && gate == *gates ? callback : failed;
		if (next) next();
	};
	HttpRequest gate{Rows::getCurTime, {}, answered};
	// Refusals are handed to the callback above, which shows them itself.
	gate.row.refusal = Request::Handed;
	gate.row.effect = Request::OnlyAsks;
	std::move(gate).Start();
}

void ServicesDataMethod::ResetToken(std::function<void(bool)> callback) {
	TokenReset::Await(false, std::move(callback));
}

void ServicesDataMethod::SetIsResetToken(bool IsPay) {
	ResetToken();
	// The token is reset in either case; only during a payment is the player also asked to try
	// again.
	if (!IsPay) return;
	constexpr int TryAgain = 4902;
	if (auto hint = Open<BuyShopHintPanel>()) hint->Init(Word(TryAgain));
}

void ServicesDataMethod::SetIsLogOut(int type) {
	// Handed to the main thread, where panels are opened.
	OnMain([] { Open<LogOutHintPanel>(); });
}

void ServicesDataMethod::SetIsNoLoginTime() {
	OnMain([] { AntiAddictionPanel::Show(AntiAddictionPanel::Limited); });
}

void ServicesDataMethod::SetIsTimeOut() {
	OnMain([] { AntiAddictionPanel::Show(AntiAddictionPanel::WrongHour); });
}

// Tokens and signatures

Json ServicesDataMethod::GetDefaultReqData() { return Payload::Filler(); }

RequstToken ServicesDataMethod::UpdateRequstToken(const std::string &type) {
	// The first use of a type creates its token. It is renewed in place and returned as a copy, so
	// the stored one is the renewed one.
	RequstToken &token = (*requstTokenDic)[type];
	token.Renew();
	return token;
}

void ServicesDataMethod::BackupToken(const std::string &type, RequstToken token) {
	token.BackupToken();
	(*requstTokenDic)[type] = token;
}

bool ServicesDataMethod::VerifySignatureData_1(const RequstToken &requstToken, Json &data) {
	return Payload::Unpack(data, requstToken);
}

// Requests with a rule of their own

void ServicesDataMethod::CDKExchange(std::string_view cdk, Callback callback) {
	// While tokens are being reset nothing is sent, and the callback gets an empty answer at once.
	// It is called unchecked, so it must be set.
	if (TokenReset::IsRunning()) return callback({});
	// Capitals make "abc1" and "ABC1" the same purpose, while the code itself is sent as it was
	// typed.
	std::string purpose = "gift code " + ToUpper(std::string(cdk));
	HttpRequest{.row = Rows::CDKExchange, .arguments = {cdk}, .callback = callback, .purpose = purpose}.Start();
}

void ServicesDataMethod::GetMonthCardDiamonds(int monthCardType, Callback callback) {
	HttpRequest{.row = Rows::GetMonthCardDiamonds,
	            .arguments = {monthCardType},
	            .callback = std::move(callback),
	            .purpose = Format("daily gift {0}", MonthCardManager::CardDay())}
	    .Start();
}

void ServicesDataMethod::GetMonthCardInfo(Callback callback) {
	Asks{Rows::GetMonthCardInfo}([callback = std::move(callback)](const Json &answer) {
		// Any other code ends here without a word to the caller, who must not depend on being
		// called back.
		if (callback && (CodeOf(answer) == Codes::Done || CodeOf(answer) == Codes::Soft)) callback(answer);
	});
}

void ServicesDataMethod::ReceiveMail(int mailID, Callback callback) {
	// The mail's number keeps purposes apart: mail 7 gets "ReceiveMail 7".
	HttpRequest{Rows::ReceiveMail, {mailID}, std::move(callback), {}, Format("ReceiveMail {0}", mailID)}.Start();
}

void ServicesDataMethod::BuyFreeRandomMultipleGiftPack(std::string_view reqData, Callback callback) {
	HttpRequest{Rows::BuyFreeRandomMultipleGiftPack, {reqData}, std::move(callback), {}, "free chest"}.Start();
}

void ServicesDataMethod::ConsumeNavigationLing(std::string_view reqData, Callback callback) {
	HttpRequest{Rows::ConsumeNavigationLing, {reqData}, std::move(callback), {}, "wheel"}.Start();
}

void ServicesDataMethod::GetOpponent(const Json &para, Callback callback) {
	// Only success reaches the callback. The tries are looked for before the soft code is tested,
	// so an answer with both corrects the stored number. A null answer passes in silence.
	Asks{Rows::GetOpponent}(para, [callback = std::move(callback)](const Json &answer) {
		if (CodeOf(answer) == Codes::Done) {
			callback(answer);
		} else if (answer.Has("times")) { // the last try was used on another device
			PVPModule::Arena().ChallengesTimes = answer["times"].Int();
			Toast(Words::NoTriesLeft);
		} else if (CodeOf(answer) == Codes::Soft) {
			HttpRequest::ShowFailure(Word(NoOpponent));
		} else if (!answer.IsNull()) {
			HttpRequest::ShowRefusal(answer);
		}
	});
}

/// One that nobody has answered does not count: the next fight is another. In place of an answer comes a text that says
/// so.
void ServicesDataMethod::ReportChallengeResult(const Json &report, Callback callback) {
	constexpr int DoesNotCount = 3394;
	// Made once and copied into the callback, so that GiveUp names the same purpose even when the
	// answer comes after midnight.
	std::string purpose = Format("arena {0}", Payload::Date());
	auto answered = [=, callback = std::move(callback)](const Json &answer) {
		if (CodeOf(answer) == Codes::Done) return callback(answer);
		callback(Word(DoesNotCount));
		// A readable code other than Broken is a clear refusal. Anything else leaves open whether
		// the service has counted the fight, so the report is given up and the arena's state asked
		// for again.
		bool isHeard = ReadInt(CodeOf(answer)) && CodeOf(answer) != Codes::Broken;
		if (isHeard) return HttpRequest::ShowRefusal(answer);
		HttpRequest::GiveUp(purpose, [] {
			if (WildKingMainPanel::Me) WildKingMainPanel::Me->AskForState(); // it may have been told that it counted
		});
		Toast(DoesNotCount);
	};
	HttpRequest call{Rows::ReportChallengeResult, {report}, answered, {}, purpose};
	call.row.refusal = Request::Handed;
	call.isSentAgain = true;
	std::move(call).Start();
}

/// What the player's line-ups have earned comes with it.
void ServicesDataMethod::GetWheelBattleData(Callback callback) {
	auto answered = [callback = std::move(callback)](const Json &answer) {
		bool isDone = CodeOf(answer) == Codes::Done;
		// The callback runs in every case, before any refusal is shown, and gets an empty answer
		// unless all went well. Callers have to check for that.
		callback(isDone ? answer : Json());
		if (!isDone && !answer.IsNull()) HttpRequest::ShowRefusal(answer);
	};
	HttpRequest{.row = Rows::GetWheelBattleData, .callback = answered, .purpose = "wheel battle", .isSentAgain = true}
	    .Start();
}
