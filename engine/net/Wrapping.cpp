/*
 * Packs a JSON body as gzip in Base64 text with filler characters set into it, and unpacks it
 * again. Wrap and Open share the places of the filler: Open takes the pieces out in the reverse of
 * the order in which Wrap puts them in, for the later places count on the earlier insertions.
 */
#include "engine/net/Wrapping.h"

#include "engine/crypto/Ciphers.h"
#include "engine/crypto/Compress.h"
#include "engine/net/Frame.h"

namespace {

constexpr const char *Wrapped = "__data__";
/// Three characters stand at the front, one in the middle, and four before the tail.
constexpr size_t Front = 14, Middle = 18, Tail = 6, Shortest = 29;

std::optional<Json> Open(std::string text) {
	// At 29 characters the four before the tail begin at 19, right behind the middle one at 18;
	// shorter, they would overlap.
	if (text.size() < Shortest) return {};
	text.erase(text.size() - Tail - 4, 4).erase(Middle, 1).erase(Front, 3);
	auto bytes = Ciphers::FromBase64(text);
	if (bytes) bytes = Compress::Gunzip(*bytes, SocketFrame::Largest);
	auto body = bytes ? Json::Parse(*bytes) : std::nullopt;
	return body && body->IsObject() ? body : std::nullopt;
}

} // namespace

Json Wrapping::Wrap(const Json &body, std::string_view filler) {
	std::string text = Ciphers::ToBase64(Compress::Gzip(body.Write()));
	text.insert(Front, filler.substr(0, 3)).insert(Middle, filler.substr(3, 1));
	text.insert(text.size() - Tail, filler.substr(4, 4));
	return Json::Object().Set(Wrapped, std::move(text));
}

std::optional<Json> Wrapping::Unwrap(const Json &message) {
	if (!message.Has(Wrapped)) return message;
	Json plain = Json::Object();
	for (const auto &[name, value] : message.Members()) {
		if (name != Wrapped) {
			plain.Set(name, value);
			continue;
		}
		auto body = Open(std::string(value.Text()));
		if (!body) return {};
		for (const auto &[innerName, inner] : body->Members()) plain.Set(innerName, inner);
	}
	return plain;
}
