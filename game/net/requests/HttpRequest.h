#pragma once

#include "game/net/requests/Request.h"

namespace NetServices {

/// One call of the facade, from the asking to the answer, as its row says: it covers the screen, checks the answer, and
/// after "403" waits for a new access token and goes out again with all that it had. Whatever happens, the loading
/// panel that the row names is closed.
struct HttpRequest {
	Request row;
	Request::Arguments arguments;
	Callback callback;
	/// What else a signed answer must repeat.
	std::function<bool(const Json &answer)> echoes;
	/// For a call that must count once. When no answer can be read, it goes out again at once with its token, by which
	/// the service knows that it has been carried out. Until then it is Unsettled, and nobody gets past the loading
	/// panel. The callback grants; then the game is saved. When nothing was heard of the second one either, the player
	/// is told that nothing came of it, and the service takes back what it may have done.
	std::string purpose;
	/// By which the service knows it, when the arguments bring their own.
	std::string tokenText = {};
	/// Asked when what was paid is confirmed: whether nothing is left to give for it. Then it is taken back.
	std::function<bool()> isMoot = {};
	/// A report of what has happened, or what is asked for again and again: it is not taken back, and the next call
	/// with the same purpose is the same one to the service.
	bool isSentAgain = false;

	void Start() &&;

	/// The player waits no longer. What only asks ends without an answer: one that came later would open its screen
	/// over whatever he does by then.
	static void StopWaiting();

	/// Nobody will ask for that purpose again, though no answer came: what the service may have done about it is taken
	/// back as soon as it can be reached. Then this is called.
	static void GiveUp(const std::string &purpose, std::function<void()> takenBack);

	/// Whether something is being paid or won: what the player would do meanwhile could change what the answer is for.
	static bool HoldsScreen();

	/// Tells the player why nothing can be sent.
	static void TellOffline();
	/// What a screen says in place of "there is none" while nobody knows what the service holds for the player: that he
	/// is not connected or logged in, or that no answer came. Empty for what a logged in player was told.
	static std::string WhyUnknown(bool isAnswered = true);
	/// The dialog of a refusal: with its code, or with this in its place.
	static void ShowRefusal(const Json &answer, const std::string &instead = {});
	/// The same in the dialog of questions, with one button.
	static void ShowRefusalAsQuestion(const Json &answer);
	static void ShowFailure(std::string hint);

	RequstToken token;
	int expiries = 0;
	std::optional<int> game;      ///< in which it was asked; none at the title
	bool isSecond = false;        ///< the answer to the first could not be read
	std::shared_ptr<bool> isLeft; ///< the player waits for it no longer
};

/// Makes a row of Requests a call of the facade with the same arguments.
template<class... Args> struct Asks {
	const Sends<Args...> &row;
	void operator()(Args... args, Callback callback = {}) const {
		HttpRequest{row, {Json(args)...}, std::move(callback)}.Start();
	}
};
template<class... Args> Asks(const Sends<Args...> &) -> Asks<Args...>;

} // namespace NetServices
