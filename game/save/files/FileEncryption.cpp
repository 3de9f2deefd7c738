/*
 * Turns texts into the forms that files and requests need, and back again, by joining the ciphers
 * of the engine with Base64 or hex text. Save files pass through ToFile and FromFile, which use
 * AES with the SaveKeys, while the other methods mostly take their key from the caller. Between
 * the steps a result travels as an optional, so the first step that fails empties it and the later
 * ones are skipped. Nothing is kept between calls.
 */
#include "game/save/files/FileEncryption.h"

#include "engine/base/Json.h"
#include "engine/base/Texts.h"
#include "engine/crypto/Ciphers.h"
#include "engine/crypto/Compress.h"
#include "game/app/BuildSettings.h"
#include "game/app/Log.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr std::string_view Digits = "0123456789abcdefghijklmnopqrstuvwxyz";
// The order matters: new files are enciphered with the first key, and reading tries them from the
// front.
constexpr const char *SaveKeys[] = {"SaveKey", "EarlierSaveKey"};

std::string KeyOr(std::string key) { return key.empty() ? BuildSettings::Get("ServicePublicKey") : key; }

/// Logs why there is no result.
std::string Failed(const char *what) {
	Log::Error("{0}", what);
	return {};
}

} // namespace

std::string FileEncryption::AesEncrypt(const std::string &text) {
	bool success = false;
	std::string result = AesEncrypt(text, BuildSettings::Get(SaveKeys[0]), success);
	if (!success) return text;
	return result;
}

// An empty text counts as a failure, so the overload above hands it back empty, and FromFile reads
// that as a null document.
std::string FileEncryption::AesEncrypt(std::string_view text, std::string_view key, bool &success) {
	auto bytes = text.empty() ? std::nullopt : Ciphers::AesEcbEncrypt(text, key);
	success = bytes.has_value();
	return success ? Ciphers::ToBase64(*bytes) : "";
}

std::string FileEncryption::AesDecrypt(const std::string &text) {
	for (const char *key : SaveKeys) {
		bool success = false;
		std::string result = AesDecrypt(text, BuildSettings::Get(key), success);
		if (success) return result;
	}
	return text;
}

// Text that is no Base64 and a key that does not fit end alike, with `success` false and an empty
// result.
std::string FileEncryption::AesDecrypt(std::string_view text, std::string_view key, bool &success) {
	auto bytes = Ciphers::FromBase64(text);
	if (bytes) bytes = Ciphers::AesEcbDecrypt(*bytes, key);
	success = bytes.has_value();
	return std::move(bytes).value_or("");
}

std::string FileEncryption::ToFile(const std::string &json) { return AesEncrypt(json); }

std::optional<Json> FileEncryption::FromFile(std::string_view content, std::string *error) {
	if (content.size() < 2) return Json();
	// Base64 text from ToFile does not begin with a line break, so such content goes straight to
	// the plain parse.
	if (content.front() != '\n') {
		// A wrong key opens one file in 256 by chance, so only what can be read counts.
		for (const char *key : SaveKeys) {
			bool success = false;
			std::string text = AesDecrypt(content, BuildSettings::Get(key), success);
			if (!success) continue;
			// Text that opens but is no JSON lets the loop go on to the next key.
			if (auto document = Json::Parse(text, error)) return document;
		}
	}
	// This also reads the saves that AesEncrypt had to leave open.
	return Json::Parse(content, error);
}

std::string FileEncryption::EndOfFile(std::string_view content) {
	// 64 digits stand for three blocks, each enciphered by itself.
	size_t digits = 64, whole = content.size() / digits * digits, start = whole - std::min(whole, 3 * digits);
	// The start is a multiple of 64, which is a border both of Base64 groups and of 16-byte
	// blocks. With 1068 characters `whole` is 1024 and `start` is 832, so the last 236 are
	// deciphered. Below 192 whole digits it starts at 0 and takes the entire text.
	return AesDecrypt(std::string(content.substr(start)));
}

// This is DES in CBC mode with the key as initialisation vector too, not a digest, which is why
// MD5Decrypt can undo it with the same key.
std::string FileEncryption::MD5Encrypt(std::string_view text, std::string_view key) {
	return ToUpper(Ciphers::ToHex(Ciphers::DesCbcEncrypt(text, key, key).value_or("")));
}

std::string FileEncryption::MD5Decrypt(std::string_view hex, std::string_view key) {
	// An odd digit at the end is dropped, so "ABC" is read as "AB".
	auto bytes = Ciphers::FromHex(hex.substr(0, hex.size() / 2 * 2));
	if (bytes) bytes = Ciphers::DesCbcDecrypt(*bytes, key, key);
	return bytes.value_or("");
}

std::string FileEncryption::ToBaseNumberString(int64_t value, int base) {
	std::string text;
	if (base < 2 || base > 36 || value < 0) return text;
	// The digits come out last one first: 71 in base 36 gives "z" for 35, then "1", and is turned
	// round to "1z". The body runs once even for 0, which gives "0".
	do text += Digits[size_t(value % base)];
	while ((value /= base) > 0);
	std::reverse(text.begin(), text.end());
	return text;
}

int64_t FileEncryption::ToDecimalNumber(std::string_view text, int base) {
	if (base < 2 || base > 36) return 0;
	uint64_t sum = 0;
	for (size_t i = 0; i < text.size(); i++) {
		// A character that is no digit counts as -1.
		uint64_t digit = Digits.find(text[i]);
		double place = std::pow(base, text.size() - 1 - i);
		// "1z" in base 36 is 1 * 36 + 35 = 71. Capital letters are not among the digits. A place
		// from 2^63 up is replaced by INT64_MAX, since a double too large for the integer must not
		// be converted, and the unsigned sum may wrap where a signed one may not.
		sum += digit * (place < 0x1p63 ? uint64_t(place) : uint64_t(INT64_MAX));
	}
	return int64_t(sum);
}

bool FileEncryption::RSA_VerifyData(std::string_view data, std::string_view signature, std::string publicKey) {
	if (data.empty() || signature.empty()) return false;
	auto bytes = Ciphers::FromBase64(signature);
	return bytes && Ciphers::RsaVerifySha1(data, *bytes, KeyOr(std::move(publicKey)));
}

std::string FileEncryption::EncryptByRSA(std::string_view text, std::string publicKey) {
	if (text.empty()) return {};
	return Ciphers::ToBase64(Ciphers::RsaEncrypt(text, KeyOr(std::move(publicKey))).value_or(""));
}

// It only logs and stops nothing. Enciphering one letter is the test of the public key, whose
// length alone would say little.
void FileEncryption::CheckKeys() {
	static constexpr std::pair<const char *, size_t> Lengths[] = {{"SaveKey", 32},    {"EarlierSaveKey", 32},
	                                                              {"PayloadKey", 32}, {"PayloadIV", 16},
	                                                              {"DisplayKey", 8},  {"NameKey", 8}};
	for (auto [name, length] : Lengths)
		if (BuildSettings::Get(name).size() != length)
			Log::Error("the setting {0} must have {1} characters", name, int(length));
	if (!Ciphers::RsaEncrypt("a", BuildSettings::Get("ServicePublicKey")))
		Log::Error("the setting ServicePublicKey holds no key");
}

std::string FileEncryption::SimpleEncryption::EncryptString(std::string_view text, std::string_view key,
                                                            std::string_view iv) {
	auto bytes = Ciphers::AesCbcEncrypt(text, key, iv);
	return bytes ? Ciphers::ToHex(*bytes) : Failed("can't encipher a field");
}

std::string FileEncryption::SimpleEncryption::DecryptString(std::string_view hex, std::string_view key,
                                                            std::string_view iv) {
	return ToLower(DecryptString_2(hex, key, iv));
}

std::string FileEncryption::SimpleEncryption::DecryptString_2(std::string_view hex, std::string_view key,
                                                              std::string_view iv) {
	auto bytes = Ciphers::FromHex(hex);
	if (bytes) bytes = Ciphers::AesCbcDecrypt(*bytes, key, iv);
	if (!bytes) return Failed("can't decipher a field");
	// The byte order mark takes three bytes in UTF-8, and left in place it would become part of
	// the value.
	return bytes->starts_with("\uFEFF") ? bytes->substr(3) : *bytes;
}

std::string FileEncryption::Compress::CompressString(std::string_view text) {
	return Ciphers::ToBase64(::Compress::Gzip(text));
}

std::string FileEncryption::Compress::DecompressString(std::string_view data) {
	constexpr size_t Most = 1 << 20; // such texts come from other players
	auto bytes = Ciphers::FromBase64(data);
	// A short gzip text can unfold to about a thousand times its size, so Gunzip is given the
	// limit of 1048576 bytes beforehand.
	if (bytes) bytes = ::Compress::Gunzip(*bytes, Most);
	return bytes ? *bytes : Failed("can't unpack a text");
}
