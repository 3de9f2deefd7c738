/*
 * Compares the ciphers, digests and text encodings with known results, and checks what they
 * refuse. Encryption and decoding give an optional that is empty on a wrong key, a wrong length or
 * damaged bytes, so callers must look before using it. RSA is tried from both sides: signatures
 * are verified with the public key, and sealed text is opened with the matching private key
 * through OpenSSL itself.
 */
#include "engine/crypto/Ciphers.h"
#include "tests/DevelopmentKey.h"

#include <gtest/gtest.h>
#include <openssl/pem.h>
#include <openssl/rsa.h>

using namespace Ciphers;

namespace {

// The lengths matter: key has 32 bytes for AES-256 and start has 16, one AES block. text takes 12
// bytes, as each of its two Chinese characters needs three, so padding has to fill the block.
const std::string text = "小明 saves", key = "0123456789abcdefghijklmnopqrstuv", start = "ABCDEFGHIJKLMNOP";
const std::string publicKey =
    "<RSAKeyValue><Modulus>"
    "43GyS7Q6sOkBv2qBv36yLnuPFtHDagS8tBLiNkP1viUb5UlfeFig8TisUHGgAeYHOtCJf6xs2H7XZo+hCAP9alRPXJjTaE/"
    "cSaNw4gZ7hnftkq0F2VU6m1VtjKtlgt8jYvEsJNvmbcQhi4zl1J2GAsmJKWuajaRbislGcgr20bU="
    "</Modulus><Exponent>AQAB</Exponent></RSAKeyValue>";

} // namespace

TEST(Ciphers, GiveTheBytesThatOthersGive) {
	struct {
		std::optional<std::string> enciphered;
		const char *hex; // from the openssl program
		std::optional<std::string> back;
	} cases[] = {
	    {AesEcbEncrypt(text, key), "bd08a7a8278db20aa2e521864867e20a", AesEcbDecrypt(*AesEcbEncrypt(text, key), key)},
	    {AesCbcEncrypt(text, key, start), "2cd282160032220615d359c53b4e8059",
	     AesCbcDecrypt(*AesCbcEncrypt(text, key, start), key, start)},
	    {DesCbcEncrypt(text, "12345678", "12345678"), "07325728b5e23598867ff6235d9c6770",
	     DesCbcDecrypt(*DesCbcEncrypt(text, "12345678", "12345678"), "12345678", "12345678")},
	};
	for (auto &[enciphered, hex, back] : cases) {
		// For 12 bytes of text each cipher gives 16, one AES block or two DES blocks of 8.
		EXPECT_EQ(ToHex(enciphered.value()), hex);
		EXPECT_EQ(back, text);
	}
	EXPECT_EQ(ToHex(Md5("abc")), "900150983cd24fb0d6963f7d28e17f72");
	EXPECT_EQ(ToHex(Sha1("abc")), "a9993e364706816aba3e25717850c26c9cd0d89d");
}

TEST(Ciphers, RefuseWrongKeysAndDamagedBytes) {
	std::string enciphered = AesEcbEncrypt(text, key).value();
	EXPECT_FALSE(AesEcbEncrypt(text, "short"));
	EXPECT_FALSE(AesEcbDecrypt(enciphered, key.substr(1)));
	// One byte short, so no longer a whole number of blocks.
	EXPECT_FALSE(AesEcbDecrypt(enciphered.substr(1), key));
	// Even an empty text enciphers to one full block of padding, so no bytes at all cannot be a
	// valid result; the last line of this test shows the round trip.
	EXPECT_FALSE(AesEcbDecrypt("", key));
	EXPECT_FALSE(AesCbcEncrypt(text, key, ""));
	EXPECT_FALSE(DesCbcDecrypt(enciphered, "1234567", "12345678"));
	EXPECT_EQ(AesEcbDecrypt(AesEcbEncrypt("", key).value(), key), "");
}

TEST(Ciphers, RsaSealsAndVerifies) {
	std::string answer = R"({"code":10000,"token":"中"})";
	std::string signature =
	    FromBase64("Mfrg3+EYotzknus1Bt85cuAPL7E/L6ELK4yzl99WdBKFldyfm5BSYZNm9o0lhPrhlkkOCC9fsJgieoYoo"
	               "XEVEliUELmtWH6CwLkUTp6+WwbtMcL5hSR9LAFxXjuHlnwRGS9CYh4GyZx9W6Wbk2fa3agDAPz1MUsu2O"
	               "I6eq9c8eE=")
	        .value();
	EXPECT_TRUE(RsaVerifySha1(answer, signature, publicKey));
	// The signature covers the exact bytes of the answer, so one added space breaks it.
	EXPECT_FALSE(RsaVerifySha1(answer + " ", signature, publicKey));
	EXPECT_FALSE(RsaVerifySha1(answer, signature.substr(1), publicKey));
	EXPECT_FALSE(RsaVerifySha1(answer, "", publicKey));
	// In turn: no text, no closing tag, no content, no exponent, and a modulus that is not Base64.
	for (const char *damaged :
	     {"", "<a>", "<RSAKeyValue/>", "<a><Modulus>AQAB</Modulus></a>", "<a><Modulus>?</Modulus></a>"}) {
		EXPECT_FALSE(RsaVerifySha1(answer, signature, damaged));
		EXPECT_FALSE(RsaEncrypt("a", damaged));
	}

	// RSA encryption pads with random bytes, so the result differs each time and can only be
	// checked by opening it. The buffer has the 128 bytes of the 1024-bit modulus.
	std::string sealed = RsaEncrypt(text, publicKey).value(), opened(128, '\0');
	// This key must be the private half of publicKey, or the decryption below fails.
	std::string pem = DevelopmentKey();
	BIO *bytes = BIO_new_mem_buf(pem.c_str(), -1);
	EVP_PKEY *privateKey = PEM_read_bio_PrivateKey(bytes, nullptr, nullptr, nullptr);
	EVP_PKEY_CTX *context = EVP_PKEY_CTX_new(privateKey, nullptr);
	// Goes in as the room available and comes back as the length of the opened text, which is why
	// the comparison cuts opened to it.
	size_t length = opened.size();
	EVP_PKEY_decrypt_init(context);
	ASSERT_EQ(EVP_PKEY_decrypt(context, reinterpret_cast<unsigned char *>(opened.data()), &length,
	                           reinterpret_cast<const unsigned char *>(sealed.data()), sealed.size()),
	          1);
	EXPECT_EQ(opened.substr(0, length), text);
	EVP_PKEY_CTX_free(context);
	EVP_PKEY_free(privateKey);
	BIO_free(bytes);
	// PKCS #1 v1.5 padding takes at least 11 bytes, which leaves 128 - 11 = 117 for the text;
	// longer text is refused, not split.
	EXPECT_TRUE(RsaEncrypt(std::string(117, 'a'), publicKey));
	EXPECT_FALSE(RsaEncrypt(std::string(118, 'a'), publicKey));
}

TEST(Ciphers, BytesTravelAsText) {
	struct {
		std::string bytes;
		const char *base64, *hex;
	} cases[] = {{"", "", ""},
	             {"f", "Zg==", "66"},
	             {"fo", "Zm8=", "666f"},
	             {"foo", "Zm9v", "666f6f"},
	             {"\xFF\xFE\xFD\x01", "//79AQ==", "fffefd01"}};
	for (auto &[bytes, base64, hex] : cases) {
		EXPECT_EQ(ToBase64(bytes), base64);
		EXPECT_EQ(FromBase64(base64), bytes);
		EXPECT_EQ(ToHex(bytes), hex);
		EXPECT_EQ(FromHex(hex), bytes);
	}
	// Base64 may be broken by line ends and spaces, whereas FromHex refuses a space at either end.
	EXPECT_EQ(FromBase64("Zm\r\n9v "), "foo");
	EXPECT_EQ(FromHex("FfFE"), "\xFF\xFE");
	// Padding must be present, of the right length and last, and the "-" of the URL alphabet is
	// not accepted.
	for (const char *damaged : {"Z", "Zg", "Zg=", "Zg===", "Zg==Zg==", "Z===", "Zm9v=", "Zm-v", "===="})
		EXPECT_FALSE(FromBase64(damaged)) << damaged;
	for (const char *damaged : {"f", "fg", " ff", "ff "}) EXPECT_FALSE(FromHex(damaged)) << damaged;
}
