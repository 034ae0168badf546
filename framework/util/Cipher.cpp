/*
 * Encrypts texts to Base64 and back, with AES under a key derived from a password or with an RSA
 * key pair. Calls into the codec that return a Result pass through Get, which turns a failure into
 * an exception, so a chain of steps ends at the first one that fails. The RSA half needs its
 * public key set before encrypting and its private key before decrypting.
 */
#include "framework/util/Cipher.h"

#include "engine/base/Text.h"

namespace {
[[noreturn]] void Fail(const std::string& text) { throw std::runtime_error(text); }
template <class T>
T Get(Result<T> result) {
    if (!result) Fail(result.Error());
    return *std::move(result);
}
}  // namespace

CipherRijndael::CipherRijndael(std::string_view password, std::string_view salt)
    : m_Key(GenerateKeyFromPassword(password, salt, 256, 128)) {}

CipherRijndael::KeyAndVector CipherRijndael::GenerateKeyFromPassword(std::string_view password, std::string_view salt,
                                                                     int32_t keySize, int32_t blockSize) {
    if (Units(salt) < 8) Fail("CipherRijndale.GenerateKeyFromPassword : salt is less than 8byte.");
    // For 256 and 128 bits this gives 32 and 16 bytes. A negative size counts as 0.
    auto key = static_cast<size_t>(std::max(keySize, 0) / 8), block = static_cast<size_t>(std::max(blockSize, 0) / 8);
    // Key and vector are cut from one stream of 48 bytes, the key first. Another round count or
    // order would make texts encrypted earlier unreadable.
    Bytes stream = Pbkdf2Sha1(password, salt, 1000, key + block);
    auto middle = stream.begin() + static_cast<std::ptrdiff_t>(key);
    return {{stream.begin(), middle}, {middle, stream.end()}};
}

std::string CipherRijndael::EncryptToBase64(std::string_view plainText) const {
    return ToBase64(Get(AesEncrypt(plainText, m_Key.key, m_Key.iv)));
}
std::string CipherRijndael::DecryptFromBase64(std::string_view cipherText) const {
    return Decode(Get(AesDecrypt(Get(FromBase64(cipherText)), m_Key.key, m_Key.iv)), Encoding::Utf8);
}

void CipherRsa::InitializePublicKey(ByteView bytes, int32_t index, int32_t length) {
    // The signs are tested before the casts, as a negative number would become a huge size.
    if (index < 0 || length < 0 || static_cast<size_t>(index) + static_cast<size_t>(length) > bytes.size())
        Fail("Rsa.InitializePublicKey : outside the bytes");
    mEncryptRsaCSP =
        Get(RsaKey::FromCertificate(bytes.Text().substr(static_cast<size_t>(index), static_cast<size_t>(length))));
}

void CipherRsa::InitializePrivateKey(ByteView pfxBytes, const std::string& password) {
    auto key = RsaKey::FromPkcs12(pfxBytes, password);
    if (!key) Fail("Rsa.InitializePrivateKey : mDecryptRsaCSP is null");
    // Reached only with a valid key, so a failed call leaves the former one in place.
    mDecryptRsaCSP = *key;
}

std::string CipherRsa::EncryptToBase64(std::string_view plainText) const {
    if (!mEncryptRsaCSP) Fail("Rsa.EncryptToBase64 : mEncryptRsaCSP is null");
    return ToBase64(Get(mEncryptRsaCSP->Encrypt(Encode(plainText, Encoding::Ascii))));
}

std::string CipherRsa::DecryptFromBase64(std::string_view text) const {
    if (!mDecryptRsaCSP) Fail("Rsa.DecryptFromBase64 : mDecryptRsaCSP is null");
    auto plain = mDecryptRsaCSP->Decrypt(Get(FromBase64(text)));
    if (!plain) Fail("Rsa.DecryptFromBase64 : decryptedBytes is null");
    return ::Decode(*plain, Encoding::Ascii);
}

Bytes CipherRsa::Decrypt(ByteView bytes) const {
    if (!mDecryptRsaCSP) Fail("Rsa.Decrypt : mDecryptRsaCSP is null");
    return Get(mDecryptRsaCSP->Decrypt(bytes));
}
