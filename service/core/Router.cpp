/*
 * Takes a posted body through fixed steps: parse it, decipher its inner data, carry it out, put
 * the answer into its route's form, and spoil it last. Post and MostFrom need the exact path of a
 * route, while Get goes by the beginning of a download's path. MostFrom sees only the start of a
 * body and decides from it how much more may come.
 */
#include "service/core/Router.h"

#include "engine/base/Report.h"
#include "service/players/Accounts.h"

namespace Service {

namespace {

std::optional<Route> Find(std::string_view path) {
	for (const Feature *feature : Feature::All())
		for (const Route &route : feature->routes)
			if (route.path == path) return route;
	return {};
}

Json Deciphered(const Keys &keys, const Json &body) {
	// The first member that deciphers to an object wins; null when none does.
	for (const char *member : {"data", "parameters", "reqData"})
		if (Json data = keys.Decipher(body[member].Text()); data.IsObject()) return data;
	return {};
}

/// The members that come whole within the first kilobyte. The game puts its login in front of all others.
Json Head(std::string_view beginning) {
	constexpr size_t LongestHead = 1024;
	std::optional<Json> head;
	beginning = beginning.substr(0, LongestHead);
	// Cuts at the last comma before a quote, adds a brace and tries to parse, then goes back one
	// comma at a time. A beginning of {"a":1,"b":"xy becomes {"a":1}. A cut within a string or a
	// nested object does not parse, so the search goes on.
	for (size_t end = beginning.rfind(",\""); !head && end != beginning.npos && end > 0;
	     end = beginning.rfind(",\"", end - 1))
		head = Json::Parse(std::string(beginning.substr(0, end)) + "}");
	return head.value_or(Json());
}

/// Carries the request out, and stores what it changed.
Json Carry(const Route &route, Call &call) {
	if (!call.body.IsObject()) return Answer(Code::Faulty);
	Json answer;
	auto carry = [&](State &) {
		answer = Accounts::Admits(call, route.access) ? route.answer(call) : Answer(Code::Expired);
	};
	// A route in steps runs outside the single change that the others get, so what it stores is
	// not one transaction made here.
	bool isStored =
	    route.inSteps ? Guarded("the game service", [&] { answer = route.answer(call); }) : call.state.Change(carry);
	// The route's own answer is dropped when the change was not stored, or the caller would hear
	// of something that was rolled back.
	return isStored ? answer : Answer(Code::Broken);
}

void PutOn(Form form, const Call &call, Json &answer) {
	if (form.kind == Form::Plain) return;
	const Keys &keys = call.state.keys;
	if (form.kind == Form::Whole) {
		answer.Set("token", call.Token());
		// Signed with the token in place but before the sign itself is added, so the sign is no
		// part of the signed text.
		answer.Set("sign", keys.Sign(answer.Write()));
		return;
	}
	Json inner = answer[form.member];
	// Code and token go in before packing, and the sign is made after it: for a packed member it
	// covers the Base64 text.
	inner.Set("code", answer["code"]).Set("token", call.Token());
	if (form.kind == Form::Packed) inner = keys.Pack(inner);
	answer.Set(form.member, inner).Set("sign", keys.Sign(inner.AsText()));
}

std::string Spoilt(std::string text, const Spoil &spoil) {
	// The byte 0xff never occurs in UTF-8, and half of the text is gone, so this cannot be read as
	// JSON.
	if (spoil.kind == Spoil::Garbage) return "<html>\xff" + text.substr(text.size() / 2);
	return spoil.kind == Spoil::Empty ? "" : text;
}

} // namespace

std::optional<std::string> Router::Post(State &state, const std::string &path, std::string_view body,
                                        const Spoil &spoil) {
	auto route = Find(path);
	if (!route) return {};
	Call call{state, Json::Parse(body).value_or(Json())};
	call.data = Deciphered(state.keys, call.body);
	Json answer = spoil.kind == Spoil::OtherCode ? Answer(spoil.code) : Carry(*route, call);
	PutOn(route->form, call, answer);
	// Has to follow PutOn, which would replace the wrong signature with a right one.
	spoil.Forge(answer, state.keys);
	return Spoilt(answer.Write(), spoil);
}

size_t Router::MostFrom(State &state, const std::string &path, std::string_view beginning) {
	auto route = Find(path);
	if (!route || !route->uploads) return 0;
	Call call{state, Head(beginning)};
	bool isAdmitted = false;
	state.Change([&](State &) { isAdmitted = Accounts::Admits(call, route->access); });
	return isAdmitted ? route->uploads : 0;
}

std::optional<std::string> Router::Get(State &state, const std::string &path) {
	// Stays empty when no download's path fits or the fetch fails. The search does not stop at a
	// match, so the last one that fits decides.
	std::optional<std::string> content;
	for (const Feature *feature : Feature::All())
		for (const Download &download : feature->downloads)
			if (path.starts_with(download.path))
				state.Change([&](State &) { content = download.fetch(state, path.substr(download.path.size())); });
	return content;
}

} // namespace Service
