/*
 * Enciphers parts of requests and checks the signatures of answers. A check passes only when the
 * token inside the answer is that of the request and the signature fits, so a signed answer to
 * another request is refused. Unpack and IsSignedWhole can change the answer even when they return
 * false.
 */
#include "game/net/requests/Payload.h"

#include "engine/crypto/Ciphers.h"
#include "engine/crypto/Compress.h"
#include "game/app/BuildSettings.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/TimeSystem.h"
#include "game/save/files/FileEncryption.h"

namespace NetServices {

static constexpr size_t LargestUnpacked = 64 << 20;

Json Payload::Filler() {
	Json filler;
	for (const char *name : {"a", "b", "c", "d", "e"}) filler.Set(name, RequstToken::Draw(1, 100000000));
	return filler;
}

int64_t Payload::Date() { return int64_t(TimeFormat::GetNowSecondsTime()) - TimeSystem::ZoneAhead; }

std::string Payload::Encipher(const Json &value) {
	return FileEncryption::SimpleEncryption::EncryptString(value.Write(), BuildSettings::Get("PayloadKey"),
	                                                       BuildSettings::Get("PayloadIV"));
}

// Text that holds neither a list nor a record becomes null, like text that cannot be parsed:
// "[1,2]" gives a list, "7" gives null.
Json Payload::Unquoted(const Json &value) {
	Json read = value.IsText() ? Json::Parse(value.Text()).value_or(Json()) : value;
	return read.IsArray() || read.IsObject() ? read : Json();
}

std::vector<Json> Payload::ListIn(const Json &value) { return Unquoted(value).Elements(); }

Json Payload::Decipher(std::string_view hex) {
	auto bytes = Ciphers::FromHex(hex);
	if (bytes)
		bytes = Ciphers::AesCbcDecrypt(*bytes, BuildSettings::Get("PayloadKey"), BuildSettings::Get("PayloadIV"));
	return Json::Parse(bytes.value_or("")).value_or(Json());
}

static bool Echoes(const Json &object, const RequstToken &token) { return object["token"].AsText() == token.Token(); }

bool Payload::IsSignedMember(const Json &answer, std::string_view member, const RequstToken &token) {
	return Echoes(answer[member], token) &&
	       FileEncryption::RSA_VerifyData(answer[member].Write(), answer["sign"].Text());
}

// The signature is copied first, since Erase takes it away. What is verified is the rest written
// out again, so Write must give the very text that was signed.
bool Payload::IsSignedWhole(Json &answer, const RequstToken &token) {
	std::string sign(answer["sign"].Text());
	return answer.Erase("sign") && Echoes(answer, token) && FileEncryption::RSA_VerifyData(answer.Write(), sign);
}

// Undoes Base64, gzip, hex and AES in this order, then reads the JSON. The signature covers the
// Base64 text, hence the copy in packed, which is still needed after "data" has been replaced.
bool Payload::Unpack(Json &answer, const RequstToken &token) {
	std::string packed(answer["data"].Text());
	auto text = Ciphers::FromBase64(packed);
	if (text) text = Compress::Gunzip(*text, LargestUnpacked);
	Json data = Decipher(text.value_or(""));
	if (!data.IsObject()) return false;
	answer.Set("data", data);
	// The code beside it is not signed. Where the service has signed one too, a refusal cannot be made a success.
	bool isSameCode = !data.Has("code") || data["code"].AsText() == answer["code"].AsText();
	return isSameCode && Echoes(data, token) && FileEncryption::RSA_VerifyData(packed, answer["sign"].Text());
}

} // namespace NetServices
