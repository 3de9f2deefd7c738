#pragma once

#include "game/host/Host.h"

#include <functional>

/// Stands in for a phone's host on a desktop computer, for every store. Nothing that it does leaves the machine. Each
/// subject serves its methods from a file of its own.
class DeskHost : public Host {
public:
	/// How a call goes wrong when a test or a play says so: `host playVideoAd twice`.
	enum class Quirk { None, Refuse, Fail, Silent, Late, Twice };

	/// One call, and the way to answer it.
	struct Request {
		std::vector<Argument> arguments;
		Quirk quirk = Quirk::None;

		std::string Text(size_t index) const; ///< empty beyond the last
		bool IsRefused() const { return quirk == Quirk::Refuse || quirk == Quirk::Fail; }
		/// Does something in a later frame; not at all, late or twice, as the quirk has it.
		void Reply(std::function<void()> reply) const;
		/// The same with a message to the game.
		void Answer(std::string message, std::string text = "") const;
	};
	using Method = void (*)(const Request &request);

	/// For the whole run: `const bool served = DeskHost::Serve("LoadAd", LoadAd);`
	static bool Serve(std::string name, Method method);
	static bool Serve(std::initializer_list<std::pair<const char *, Method>> methods);
	/// Spoils the next call of a method.
	static void Spoil(const std::string &method, Quirk quirk);
	/// A call begins. The stand-ins for SDKs, which are not called through the host, ask this themselves.
	static Request Begin(const std::string &method, std::vector<Argument> arguments = {});

	void Call(std::string_view method, const std::vector<Argument> &arguments) override;
};
