/*
 * Turns requests that answer through a callback into tasks that can be awaited, in layers: a plain
 * wait, one that renews the access token, one behind the loading panel, and one that may ask
 * twice. Each layer calls the one before it, and the answer travels back through the caller's Json
 * reference, which must outlive the task. The other functions check whether a request can be sent
 * and put its failure into words.
 */
#include "game/login/Asking.h"

#include "engine/base/Texts.h"
#include "game/app/BuildSettings.h"
#include "game/app/Words.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/net/requests/TokenReset.h"
#include "game/save/FileSaveData.h"
#include "game/save/files/FileEncryption.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"

#include <map>
#include <regex>

using namespace NetServices;

namespace {

enum { NoLoginData = 1268, CheckInput = 5001, Busy = 5041 };

/// The text of each code with which a login can fail.
const std::map<int, int> Reasons = {{200, 5003}, {210, 5004}, {211, 5005},  {212, 5006}, {213, 5007}, {214, 5008},
                                    {215, 5009}, {216, 5010}, {217, 5011},  {218, 8600}, {300, 5012}, {804, 5012},
                                    {803, 5013}, {900, 5014}, {2001, 5015}, {-1, 3260}};

} // namespace

Task Asking::Await(std::function<void(Callback)> send, Json &answer) {
	// Shared with the callback, because the answer may come after the waiting task is gone; a
	// plain local would then be written to when it no longer exists.
	auto given = std::make_shared<std::optional<Json>>();
	send([given](const Json &value) { *given = value; });
	co_await Until([given] { return given->has_value(); });
	answer = **given;
}

// Sends three times at most: after a first expired answer come up to two rounds of renewing and
// sending again. If a renewal fails, the loop ends and the caller gets the expired answer.
Task Asking::AwaitWithToken(std::function<void(Callback)> send, Json &answer) {
	constexpr int MostRenewals = 2;
	auto renew = [](Callback done) {
		TokenReset::Await(FileSaveData::UserID().empty(), [done](bool isRenewed) { done(isRenewed); });
	};
	co_await Await(send, answer);
	for (int renewals = 0; CodeOf(answer) == Codes::Expired && renewals < MostRenewals; renewals++) {
		Json isRenewed;
		co_await Await(renew, isRenewed);
		if (!isRenewed.Bool()) break;
		co_await Await(send, answer);
	}
}

Task Asking::AwaitCovered(std::function<void(Callback)> send, Json &answer) {
	Open<LoadingPanel>();
	auto hold = LoadingPanel::Hold();
	co_await AwaitWithToken(std::move(send), answer);
	hold.reset();
	LoadPanel::ClosePanel("LoadingPanel");
}

Task Asking::AwaitChange(std::function<void(Callback)> send, Json &answer) {
	co_await AwaitCovered(send, answer);
	// ReadInt is empty only for a code that is no number, so a readable refusal such as "210" is
	// not sent again.
	if (!ReadInt(CodeOf(answer)) && GameHttpService::Exists()) co_await AwaitCovered(send, answer);
}

bool Asking::HasNetwork() {
	if (!GameHttpService::Exists()) Toast(Words::NoNetwork);
	return GameHttpService::Exists();
}

// A form that is not filled in gives one toast only; the network is not looked at then.
bool Asking::MaySend(bool isFilledIn) {
	if (!isFilledIn) Toast(CheckInput);
	return isFilledIn && HasNetwork();
}

void Asking::Tell(const std::string &title, const std::string &text) {
	if (auto dialog = Open<ShowHintInfoPanel>()) dialog->Init(title, text);
}

void Asking::TellThen(const std::string &text, std::function<void()> then) {
	if (auto dialog = Open<SmallHintPanel>())
		dialog->Init_2(Word(Words::Note), text, Word(Words::OK), "", std::move(then));
}

// Unless the login was accepted, the service's own message comes before the code, save when it is
// empty or just "login". Without one, "211" gives text 5005, a number outside the table, such as
// 999, is appended to the text for unknown errors, and a code that is no number goes to CodeText.
std::string Asking::ReasonOf(const std::string &code, const std::string &message) {
	if (code == Codes::Accepted) return Word(NoLoginData);
	if (const std::string &user = FileSaveData::UserID(); !message.empty() && message != "login")
		return user.empty() ? message : message + "\n" + Displayed(user);
	if (auto number = ReadInt(code))
		return Reasons.contains(*number) ? Word(Reasons.at(*number)) : Word(Words::UnknownError) + AsText(*number);
	return CodeText(code);
}

std::string Asking::CodeText(const std::string &code) {
	if (code == "服务器繁忙") return Word(Busy);
	if (!GameHttpService::Exists()) return Word(Words::NoNetwork);
	return ReadInt(code) ? code : Word(Words::NoAnswer); // else it is what the transfer died of
}

std::string Asking::Displayed(const std::string &userID) {
	return FileEncryption::MD5Encrypt(userID, BuildSettings::Get("DisplayKey"));
}

bool Asking::IsEMail(std::string_view text) {
	constexpr size_t Longest = 254;
	static const std::regex pattern(
	    R"(([\w.+'-]+)@((\[[0-9]{1,3}\.[0-9]{1,3}\.[0-9]{1,3}\.)|(([\w-]+\.)+))([a-zA-Z]{2,}|[0-9]{1,3})(\]?))");
	// The pattern knows ASCII alone; a letter of another script stands in it as '_', which is a word's character too.
	auto isLetter = [](char32_t c) { return (c >= 0xC0 && c < 0x2000) || (c >= 0x3040 && c < 0xD800); };
	// One char for each code point, so the limit counts characters and not bytes. An é (0xE9)
	// becomes '_', while an emoji becomes a space, which the pattern accepts nowhere.
	std::string plain;
	for (char32_t c : ToCodes(text)) plain += c < 0x80 ? char(c) : isLetter(c) ? '_' : ' ';
	return plain.size() <= Longest && std::regex_match(plain, pattern);
}
