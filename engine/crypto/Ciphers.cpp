/*
 * Runs OpenSSL's ciphers, digests and scrypt over whole strings, and turns bytes into Base64 or
 * hex and back. The symmetric ciphers all pass through Run, which checks the sizes first; DES gets
 * there by way of RunDes. The RSA functions first build a key, from XML by way of FromBase64 for
 * the public side and from PEM for the private one, and stop when that yields none. No context
 * outlives the call that made it, as Owned frees it on every return.
 */
#include "engine/crypto/Ciphers.h"

#include <openssl/core_names.h>
#include <openssl/evp.h>
#include <openssl/param_build.h>
#include <openssl/pem.h>
#include <openssl/rand.h>
#include <openssl/rsa.h>
#include <pugixml.hpp>

#include <array>
#include <climits>
#include <memory>

namespace {

template<auto Free> struct Freeing {
	void operator()(auto *thing) const { Free(thing); }
};
template<class T, auto Free> using Owned = std::unique_ptr<T, Freeing<Free>>;
using Key = Owned<EVP_PKEY, EVP_PKEY_free>;

const unsigned char *Bytes(std::string_view text) { return reinterpret_cast<const unsigned char *>(text.data()); }
unsigned char *Bytes(std::string &text) { return reinterpret_cast<unsigned char *>(text.data()); }

// Takes the bytes through a cipher in one go. When encrypting, padding always adds something: with
// AES, 5 bytes become 16 and 16 become 32. When decrypting, a bad length or bad padding fails in
// the final step and gives nothing.
std::optional<std::string> Run(const EVP_CIPHER *cipher, bool encrypt, std::string_view bytes, std::string_view key,
                               std::string_view start) {
	int block = EVP_CIPHER_get_block_size(cipher);
	// OpenSSL reads as many key and start bytes as the cipher needs and is not told the real
	// lengths, so they have to match here. ECB has a start length of 0, which the empty start of
	// the AesEcb functions meets. The last test keeps input plus one block within an int.
	if (key.size() != size_t(EVP_CIPHER_get_key_length(cipher)) ||
	    start.size() != size_t(EVP_CIPHER_get_iv_length(cipher)) || bytes.size() > size_t(INT_MAX - block))
		return {};
	Owned<EVP_CIPHER_CTX, EVP_CIPHER_CTX_free> context(EVP_CIPHER_CTX_new());
	std::string result(bytes.size() + size_t(block), '\0');
	int length = 0, rest = 0;
	if (EVP_CipherInit_ex(context.get(), cipher, nullptr, Bytes(key), Bytes(start), encrypt) != 1 ||
	    EVP_CipherUpdate(context.get(), Bytes(result), &length, Bytes(bytes), int(bytes.size())) != 1 ||
	    EVP_CipherFinal_ex(context.get(), Bytes(result) + length, &rest) != 1)
		return {};
	result.resize(size_t(length + rest));
	return result;
}

/// Plain DES is no longer offered; triple DES with one key three times gives the same bytes.
std::optional<std::string> RunDes(bool encrypt, std::string_view bytes, std::string_view key, std::string_view start) {
	// Only 8 bytes make the 24 that this cipher asks for; a key of 7 makes 21, and Run refuses it.
	std::string thrice = std::string(key) + std::string(key) + std::string(key);
	return Run(EVP_des_ede3_cbc(), encrypt, bytes, thrice, start);
}

std::string Digest(const EVP_MD *kind, std::string_view bytes) {
	std::string digest(size_t(EVP_MD_get_size(kind)), '\0');
	EVP_Digest(bytes.data(), bytes.size(), Bytes(digest), nullptr, kind, nullptr);
	return digest;
}

Key ReadKey(std::string_view xml) {
	pugi::xml_document document;
	if (!document.load_buffer(xml.data(), xml.size())) return {};
	pugi::xml_node values = document.document_element();
	auto number = [&](const char *name) {
		// An element that is missing or not Base64 becomes an empty string and then the number 0,
		// so the zero test below catches both. The highest byte comes first: 01 00 01 is 65537.
		std::string bytes = Ciphers::FromBase64(values.child(name).text().get()).value_or("");
		return Owned<BIGNUM, BN_free>(BN_bin2bn(Bytes(bytes), int(bytes.size()), nullptr));
	};
	auto modulus = number("Modulus"), exponent = number("Exponent");
	if (BN_is_zero(modulus.get()) || BN_is_zero(exponent.get())) return {};
	// The builder only notes where the numbers are, so they must live until
	// OSSL_PARAM_BLD_to_param has copied them.
	Owned<OSSL_PARAM_BLD, OSSL_PARAM_BLD_free> builder(OSSL_PARAM_BLD_new());
	OSSL_PARAM_BLD_push_BN(builder.get(), OSSL_PKEY_PARAM_RSA_N, modulus.get());
	OSSL_PARAM_BLD_push_BN(builder.get(), OSSL_PKEY_PARAM_RSA_E, exponent.get());
	Owned<OSSL_PARAM, OSSL_PARAM_free> parameters(OSSL_PARAM_BLD_to_param(builder.get()));
	Owned<EVP_PKEY_CTX, EVP_PKEY_CTX_free> context(EVP_PKEY_CTX_new_from_name(nullptr, "RSA", nullptr));
	EVP_PKEY *key = nullptr;
	if (EVP_PKEY_fromdata_init(context.get()) != 1 ||
	    EVP_PKEY_fromdata(context.get(), &key, EVP_PKEY_PUBLIC_KEY, parameters.get()) != 1)
		return {};
	return Key(key);
}

Key ReadPrivateKey(std::string_view pem) {
	Owned<BIO, BIO_free> text(BIO_new_mem_buf(pem.data(), int(pem.size())));
	// The callback answers with a passphrase of length 0. Without it OpenSSL would use its own,
	// which may ask at the terminal and keep the program waiting.
	return Key(text ? PEM_read_bio_PrivateKey(
	                      text.get(), nullptr, [](char *, int, int, void *) { return 0; }, nullptr)
	                : nullptr);
}

constexpr std::string_view Alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
// Both are negative, so one sign test over several values OR-ed together finds either. '=' counts
// as Stray too and has to be looked for before that.
constexpr int8_t Blank = -1, Stray = -2;

/// What each character of a Base64 text stands for.
constexpr std::array<int8_t, 256> Values = [] {
	std::array<int8_t, 256> values;
	values.fill(Stray);
	for (int i = 0; i < 64; i++) values[uint8_t(Alphabet[size_t(i)])] = int8_t(i);
	for (char blank : {' ', '\t', '\r', '\n'}) values[uint8_t(blank)] = Blank;
	return values;
}();

} // namespace

std::optional<std::string> Ciphers::AesEcbEncrypt(std::string_view bytes, std::string_view key) {
	return Run(EVP_aes_256_ecb(), true, bytes, key, {});
}

std::optional<std::string> Ciphers::AesEcbDecrypt(std::string_view bytes, std::string_view key) {
	return Run(EVP_aes_256_ecb(), false, bytes, key, {});
}

std::optional<std::string> Ciphers::AesCbcEncrypt(std::string_view bytes, std::string_view key,
                                                  std::string_view start) {
	return Run(EVP_aes_256_cbc(), true, bytes, key, start);
}

std::optional<std::string> Ciphers::AesCbcDecrypt(std::string_view bytes, std::string_view key,
                                                  std::string_view start) {
	return Run(EVP_aes_256_cbc(), false, bytes, key, start);
}

std::optional<std::string> Ciphers::DesCbcEncrypt(std::string_view bytes, std::string_view key,
                                                  std::string_view start) {
	return RunDes(true, bytes, key, start);
}

std::optional<std::string> Ciphers::DesCbcDecrypt(std::string_view bytes, std::string_view key,
                                                  std::string_view start) {
	return RunDes(false, bytes, key, start);
}

// The padding takes at least 11 bytes, so a key of 2048 bits has room for 245; longer input gives
// nothing. The padding is random, and the same bytes come out differently each time.
std::optional<std::string> Ciphers::RsaEncrypt(std::string_view bytes, std::string_view publicKey) {
	Key key = ReadKey(publicKey);
	if (!key) return {};
	Owned<EVP_PKEY_CTX, EVP_PKEY_CTX_free> context(EVP_PKEY_CTX_new(key.get(), nullptr));
	size_t length = size_t(EVP_PKEY_get_size(key.get()));
	std::string result(length, '\0');
	if (EVP_PKEY_encrypt_init(context.get()) != 1 ||
	    EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_PKCS1_PADDING) != 1 ||
	    EVP_PKEY_encrypt(context.get(), Bytes(result), &length, Bytes(bytes), bytes.size()) != 1)
		return {};
	result.resize(length);
	return result;
}

bool Ciphers::RsaVerifySha1(std::string_view bytes, std::string_view signature, std::string_view publicKey) {
	Key key = ReadKey(publicKey);
	if (!key) return false;
	Owned<EVP_MD_CTX, EVP_MD_CTX_free> context(EVP_MD_CTX_new());
	// OpenSSL may answer 0 or a negative number, so only 1 counts as a match.
	return EVP_DigestVerifyInit(context.get(), nullptr, EVP_sha1(), nullptr, key.get()) == 1 &&
	       EVP_DigestVerify(context.get(), Bytes(signature), signature.size(), Bytes(bytes), bytes.size()) == 1;
}

std::optional<std::string> Ciphers::RsaDecrypt(std::string_view bytes, std::string_view privateKey) {
	Key key = ReadPrivateKey(privateKey);
	if (!key) return {};
	Owned<EVP_PKEY_CTX, EVP_PKEY_CTX_free> context(EVP_PKEY_CTX_new(key.get(), nullptr));
	size_t length = size_t(EVP_PKEY_get_size(key.get()));
	std::string result(length, '\0');
	// No padding is set: RSA in OpenSSL starts out with PKCS#1 v1.5, the one RsaEncrypt asks for.
	if (EVP_PKEY_decrypt_init(context.get()) != 1 ||
	    EVP_PKEY_decrypt(context.get(), Bytes(result), &length, Bytes(bytes), bytes.size()) != 1)
		return {};
	return result.substr(0, length);
}

std::optional<std::string> Ciphers::RsaSignSha1(std::string_view bytes, std::string_view privateKey) {
	Key key = ReadPrivateKey(privateKey);
	if (!key) return {};
	Owned<EVP_MD_CTX, EVP_MD_CTX_free> context(EVP_MD_CTX_new());
	// Goes in as the room in the buffer and comes back as the bytes written.
	size_t length = size_t(EVP_PKEY_get_size(key.get()));
	std::string signature(length, '\0');
	if (EVP_DigestSignInit(context.get(), nullptr, EVP_sha1(), nullptr, key.get()) != 1 ||
	    EVP_DigestSign(context.get(), Bytes(signature), &length, Bytes(bytes), bytes.size()) != 1)
		return {};
	return signature.substr(0, length);
}

std::optional<std::string> Ciphers::HashPassword(std::string_view password, std::string_view salt) {
	// These numbers shape the result: with others, the same password and salt no longer give the
	// hash kept from before. The 0 passed after Lanes leaves OpenSSL's own memory limit of 32 MiB,
	// which a doubled Cost would exceed.
	constexpr uint64_t Cost = 1 << 14, BlockSize = 8, Lanes = 1; // 16 MiB
	std::string hash(32, '\0');
	if (EVP_PBE_scrypt(password.data(), password.size(), Bytes(salt), salt.size(), Cost, BlockSize, Lanes, 0,
	                   Bytes(hash), hash.size()) != 1)
		return {};
	return hash;
}

std::optional<std::string> Ciphers::RandomBytes(size_t count) {
	std::string bytes(count, '\0');
	// A failure gives nothing rather than the zeros the string started with.
	if (RAND_bytes(Bytes(bytes), int(count)) != 1) return {};
	return bytes;
}

std::string Ciphers::Md5(std::string_view bytes) { return Digest(EVP_md5(), bytes); }
std::string Ciphers::Sha1(std::string_view bytes) { return Digest(EVP_sha1(), bytes); }

std::string Ciphers::ToBase64(std::string_view bytes) {
	std::string text;
	text.resize((bytes.size() + 2) / 3 * 4, '=');
	char *to = text.data();
	for (size_t at = 0; at < bytes.size(); at += 3) {
		size_t count = std::min<size_t>(bytes.size() - at, 3);
		uint32_t three = uint32_t(uint8_t(bytes[at])) << 16;
		if (count > 1) three |= uint32_t(uint8_t(bytes[at + 1])) << 8;
		if (count > 2) three |= uint8_t(bytes[at + 2]);
		// One digit more than there are bytes. The single byte 0x41 is 0x410000 here, whose top
		// two groups of six bits are both 16: "QQ", followed by the "==" already there.
		for (size_t i = 0; i <= count; i++) to[i] = Alphabet[three >> (18 - 6 * i) & 63];
		to += 4;
	}
	return text;
}

std::optional<std::string> Ciphers::FromBase64(std::string_view text) {
	// The three extra bytes are for an incomplete last group, which is also put as three.
	std::string bytes(text.size() / 4 * 3 + 3, '\0');
	char *to = bytes.data();
	auto put = [&to](uint32_t four) {
		*to++ = char(four >> 16);
		*to++ = char(four >> 8);
		*to++ = char(four);
	};
	uint32_t four = 0;
	int known = 0, padding = 0;
	for (size_t at = 0; at < text.size(); at++) {
		// Mostly there are four digits in a row.
		for (; known == 0 && padding == 0 && at + 4 <= text.size(); at += 4) {
			auto value = [&](size_t i) { return int(Values[uint8_t(text[at + i])]); };
			int a = value(0), b = value(1), c = value(2), d = value(3);
			// Nothing of this group has been used yet, so the slower steps below start again at
			// its first character.
			if ((a | b | c | d) < 0) break;
			put(uint32_t(a << 18 | b << 12 | c << 6 | d));
		}
		if (at == text.size()) break;
		int value = Values[uint8_t(text[at])];
		if (value == Blank) continue;
		if (text[at] == '=') {
			padding++;
			continue;
		}
		if (value == Stray || padding > 0) return {};
		four = four << 6 | uint32_t(value);
		if (++known < 4) continue;
		put(four);
		known = 0;
	}
	// Two digits left over need "==", three need "=", and whole groups allow none. A single digit
	// has only 6 bits, too few for a byte, so "Q===" is refused although its padding adds up.
	if (padding != (known == 0 ? 0 : 4 - known) || known == 1) return {};
	// Moves the digits to where a full group has them: for "QQ==", 0x410 becomes 0x410000, three
	// bytes are put, and the two for the padding are cut off.
	if (known > 0) put(four << 6 * (4 - known));
	bytes.resize(size_t(to - bytes.data()) - size_t(padding));
	return bytes;
}

std::string Ciphers::ToHex(std::string_view bytes) {
	std::string text;
	text.reserve(bytes.size() * 2);
	for (uint8_t byte : bytes) text += {"0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]};
	return text;
}

std::optional<std::string> Ciphers::FromHex(std::string_view text) {
	if (text.size() % 2 != 0) return {};
	std::string bytes(text.size() / 2, '\0');
	for (size_t i = 0; i < text.size(); i++) {
		char digit = text[i];
		int value = digit >= '0' && digit <= '9'   ? digit - '0'
		            : digit >= 'a' && digit <= 'f' ? digit - 'a' + 10
		            : digit >= 'A' && digit <= 'F' ? digit - 'A' + 10
		                                           : -1;
		if (value < 0) return {};
		// The high digit comes first: for "4a" the byte goes from 0 to 4 to 0x4a.
		bytes[i / 2] = char(bytes[i / 2] << 4 | value);
	}
	return bytes;
}
