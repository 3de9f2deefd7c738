/*
 * Decides when mails are fetched, which are shown as waiting and which may be granted. One shared
 * state holds the box and whose service mails lie in it; FollowLogin empties it of another user's
 * mails before it is used. Fetched answers pass through Take, which fills the box and corrects
 * globalHasSystemMail, the flag that stands in for the mails until they are fetched. ReceiveMail
 * only grants: the caller then passes the mail to MailBox::RemoveMail.
 */
#include "game/net/mail/MailBoxSystem.h"

#include "game/app/MainApp.h"
#include "game/items/PropType.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/mail/MailBox.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/ui/Toast.h"
#include "tables/local_mail.h"

using namespace NetServices;

namespace MailSystem {

Global<bool> MailBoxSystem::globalHasSystemMail;

namespace {

enum { TakenElsewhere = 11820, HasRunOut = 18700 }; // texts
constexpr std::string_view TakenAlready = "11702";

struct State {
	MailBox mailBox;
	bool hasLocalMail = false;
	bool hasObtain = false;  ///< the service's mails have been fetched
	bool hasAnswered = true; ///< when it was last asked for them
	std::string owner;       ///< for this user
};
Global<State> state;

bool IsInGame() { return MainApp::Me && MainApp::Me->IsCanStart; }

// A row counts as received when either save lists it. Both saves must be there, so this is for a
// loaded game.
bool IsReceived(int row) {
	return std::ranges::count(FileSaveData::Me->GSystem.receiveLocalMailList, row) ||
	       std::ranges::count(GameInfoData::Me->receiveLocalMailList, row);
}

/// Another account's mails are not this one's.
void FollowLogin() {
	std::string before = std::exchange(state->owner, FileSaveData::UserID());
	// With the same user nothing is touched. After a change only the service's mails go, and
	// clearing hasObtain makes the next GetAllMail fetch again if the login has announced some.
	if (before == state->owner) return;
	state->hasObtain = false;
	std::erase_if(state->mailBox.mailList, [](auto &mail) { return mail->mailType == Mail::OfServer; });
}

/// Of the service's mails, some may have run out since the login, or were received on another device.
void Take(const std::string &owner, const Json &answer) {
	// The owner was noted when the request was sent. If the login has changed since, the answer
	// belongs to someone else and is dropped.
	if (owner != FileSaveData::UserID()) return;
	// The box reads the answer only when its code is Done. After a failure the mails and hasObtain
	// stay as they were.
	state->hasAnswered = CodeOf(answer) == Codes::Done && state->mailBox.Init(answer);
	if (!state->hasAnswered) return;
	auto isWaiting = [](auto &mail) { return mail->mailType == Mail::OfServer && !mail->isConfirmed; };
	state->hasObtain = true;
	MailBoxSystem::globalHasSystemMail = std::ranges::any_of(state->mailBox.mailList, isWaiting);
}

/// Those are the account's.
bool HoldsOnlyDiamonds(const Mail &mail) {
	auto isDiamonds = [](const MailProp &prop) { return prop.type == PropType::Diamond; };
	// A service mail without items passes too, since all_of is true for an empty list;
	// MayHoldDiamonds therefore tests for that itself.
	return mail.mailType == Mail::OfServer && std::ranges::all_of(mail.propInfo, isDiamonds);
}

void NoteConfirmed(Mail &mail) {
	mail.isConfirmed = true;
	auto isWaiting = [&](auto &other) {
		// The mail just confirmed still counts as waiting while there is no place for it. If the
		// only mail holds a pet and the game ended before the answer came, the flag stays set.
		return other->mailType == Mail::OfServer && (other.get() != &mail || !MailBoxSystem::HasPlaceFor(mail));
	};
	MailBoxSystem::globalHasSystemMail = std::ranges::any_of(state->mailBox.mailList, isWaiting);
}

} // namespace

void MailBoxSystem::Init() {
	FollowLogin();
	for (const CSV::local_mail &row : CSV::local_mail::ms_table) {
		// The last test lets this run again and again without adding a row twice.
		if (!Mail::IsDue(row) || IsReceived(row.id()) || state->mailBox.Holds(Mail::Local, row.id())) continue;
		state->mailBox.AddLocalMail(row);
		state->hasLocalMail = true;
	}
}

void MailBoxSystem::LookAgain() {
	if (IsInGame()) Init();
	Request row = Requests::GetAllMail;
	// Changed on a copy, so that the shared row in Requests keeps its own cover.
	row.cover = Request::Unseen;
	HttpRequest{.row = row, .callback = [owner = state->owner](const Json &answer) { Take(owner, answer); }}.Start();
}

bool MailBoxSystem::IsShowRedPoint() {
	FollowLogin();
	auto &mails = state->mailBox.mailList;
	auto isOpen = [](auto &mail) { return mail->mailType == Mail::OfServer && !mail->IsExpiration(); };
	// Until the mails are fetched the login's word is enough; afterwards one of them must be
	// unexpired.
	if (globalHasSystemMail && (!state->hasObtain || std::ranges::any_of(mails, isOpen))) return true;
	return state->hasLocalMail && std::ranges::any_of(mails, [](auto &mail) { return !mail->IsExpiration(); });
}

bool MailBoxSystem::HasAnswered() { return state->hasAnswered && Requests::GetAllMail.CanBeSent(); }

bool MailBoxSystem::UpdateMail() { return state->mailBox.UpdateMail(); }

void MailBoxSystem::GetAllMail(std::function<void(MailBox &)> callback) {
	FollowLogin();
	if (IsInGame()) Init(); // a new game was never loaded
	UpdateMail();
	// If the login announced no mails, there is nothing to fetch and the box counts as complete.
	bool isFetched = state->hasObtain || !globalHasSystemMail;
	// An empty box falls through to a new request. When none can be sent, the caller gets the box
	// as it is.
	if ((isFetched && !state->mailBox.mailList.empty()) || !Requests::GetAllMail.CanBeSent())
		return callback(state->mailBox);
	ServicesDataMethod::GetAllMail([callback = std::move(callback), owner = state->owner](const Json &answer) {
		// Take may reject the answer, but the caller gets the box either way.
		Take(owner, answer);
		callback(state->mailBox);
	});
}

bool MailBoxSystem::HasPlaceFor(const Mail &mail) { return IsInGame() || HoldsOnlyDiamonds(mail); }

bool MailBoxSystem::MayHoldDiamonds() {
	FollowLogin();
	auto hasSome = [](auto &mail) {
		return HoldsOnlyDiamonds(*mail) && !mail->propInfo.empty() && !mail->IsExpiration();
	};
	return globalHasSystemMail && (!state->hasObtain || std::ranges::any_of(state->mailBox.mailList, hasSome));
}

void MailBoxSystem::ReceiveMail(std::shared_ptr<Mail> mail, std::function<void(std::shared_ptr<Mail>)> callback) {
	// Nothing is granted and the callback is not called for a mail that has left the box.
	if (!std::ranges::count(state->mailBox.mailList, mail)) { // it went while he was asked
		if (mail->IsExpiration()) Toast(HasRunOut);
		return;
	}
	if (!HasPlaceFor(*mail)) return callback(nullptr); // the game has ended while he was asked
	// Confirmed earlier, when there was no place for it. Now there is, so the flag is worked out
	// anew.
	if (mail->isConfirmed) NoteConfirmed(*mail);
	// Neither kind needs the service: a local mail is unknown to it, and a confirmed one has
	// already been handed over.
	if (mail->mailType == Mail::Local || mail->isConfirmed) return callback(mail);
	ServicesDataMethod::ReceiveMail(mail->mailID, [mail, callback = std::move(callback)](const Json &answer) {
		if (CodeOf(answer) == Codes::Done) {
			NoteConfirmed(*mail);
			auto &mails = state->mailBox.mailList; // which it may have left while the answer was on its way
			// Expiry or a change of login may have removed it meanwhile. It has to be back,
			// because RemoveMail gives nothing for a mail outside the box.
			if (std::ranges::count(mails, mail) == 0) mails.push_back(mail);
		} else if (CodeOf(answer) == TakenAlready) {
			// Marked as confirmed so that it no longer counts as waiting, then removed without
			// being granted.
			NoteConfirmed(*mail);
			std::erase(state->mailBox.mailList, mail);
			Toast(TakenElsewhere);
			return callback(nullptr);
		} else if (!answer.IsNull()) {
			HttpRequest::ShowRefusalAsQuestion(answer);
		}
		// After a refusal isConfirmed is still false, so the caller gets null. A confirmed mail
		// without a place also yields null, but stays in the box and can be received later without
		// asking the service.
		callback(mail->isConfirmed && HasPlaceFor(*mail) ? mail : nullptr);
	});
}

} // namespace MailSystem
