/*
 * Routes the game's host calls to functions registered by name and sends their answers back in a
 * later frame. Serve fills the table and Spoil marks a method to misbehave; Call finds the
 * function and hands it the Request that Begin has made. The function answers through that
 * Request, whose quirk decides whether and when the reply runs.
 */
#include "game/host/DeskHost.h"

#include "engine/base/Texts.h"
#include "engine/plays/PlayHand.h"
#include "engine/scene/Scene.h"
#include "game/app/Log.h"

#include <map>

namespace {

constexpr double Lateness = 20; ///< real seconds

Global<std::map<std::string, DeskHost::Quirk>> quirks;
/// Holds the replies that wait, which so end with the game.
Global<Ref<Component>> waiter;

// Created on first use, because Serve is called while globals of other files are being set up, in
// no fixed order. The transparent comparison lets Call search with a string_view.
std::map<std::string, DeskHost::Method, std::less<>> &Methods() {
	static std::map<std::string, DeskHost::Method, std::less<>> methods;
	return methods;
}

Task ReplyAfter(double seconds, std::function<void()> reply) {
	// Even with 0 seconds the reply never runs inside the call that asked for it.
	co_await NextFrame();
	co_await RealSeconds(seconds);
	reply();
}

/// "host playVideoAd late"
std::optional<std::string> SpoilByPlay(PlayHand &, std::string_view line) {
	// In the order of Quirk, since the position is cast to it: "late" is at 4, which is
	// Quirk::Late.
	constexpr std::string_view Names[] = {"none", "refuse", "fail", "silent", "late", "twice"};
	auto words = Split(line, " ");
	auto quirk = std::ranges::find(Names, words.back());
	if (words.size() != 2 || quirk == std::end(Names)) return "which method, and refuse, fail, silent, late or twice?";
	DeskHost::Spoil(words.front(), DeskHost::Quirk(quirk - Names));
	return {};
}
const bool taught = PlayHand::Teach("host", SpoilByPlay);

} // namespace

std::string DeskHost::Request::Text(size_t index) const {
	if (index >= arguments.size()) return "";
	return std::visit([](const auto &value) { return AsText(value); }, arguments[index]);
}

void DeskHost::Request::Reply(std::function<void()> reply) const {
	if (quirk == Quirk::Silent) return;
	if (!waiter) waiter = Scene::Root()->AddChild("DeskHost")->Add<Component>();
	waiter->Run(ReplyAfter(quirk == Quirk::Late ? Lateness : 0, reply));
	if (quirk == Quirk::Twice) waiter->Run(ReplyAfter(0, reply));
}

void DeskHost::Request::Answer(std::string message, std::string text) const {
	Reply([message = std::move(message), text = std::move(text)] { (*Messages)(message, text); });
}

// The first function of a name stays; a second one is dropped and the result is false.
bool DeskHost::Serve(std::string name, Method method) { return Methods().emplace(std::move(name), method).second; }

bool DeskHost::Serve(std::initializer_list<std::pair<const char *, Method>> methods) {
	for (auto [name, method] : methods) Serve(name, method);
	return true;
}

void DeskHost::Spoil(const std::string &method, Quirk quirk) { (*quirks)[method] = quirk; }

DeskHost::Request DeskHost::Begin(const std::string &method, std::vector<Argument> arguments) {
	// Reading the quirk also resets it, so it spoils one call. A method that was never spoiled
	// gets None.
	return {std::move(arguments), std::exchange((*quirks)[method], Quirk::None)};
}

void DeskHost::Call(std::string_view method, const std::vector<Argument> &arguments) {
	auto found = Methods().find(method);
	if (found == Methods().end()) return Log::Warning("the host has no method {0}", method);
	found->second(Begin(found->first, arguments));
}
