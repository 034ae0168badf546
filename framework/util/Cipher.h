#pragma once
#include "engine/base/Codec.h"

// Short texts encrypted (AES-256-CBC) to Base64 and back, with key and vector derived from a password and a salt.
// Failures are raised as std::runtime_error.
class CipherRijndael {
public:
    struct KeyAndVector {
        Bytes key, iv;
    };
    CipherRijndael(std::string_view password, std::string_view salt);  // the salt needs 8 characters
    static KeyAndVector GenerateKeyFromPassword(std::string_view password, std::string_view salt, int32_t keySize,
                                                int32_t blockSize);  // sizes in bits
    std::string EncryptToBase64(std::string_view plainText) const;
    std::string DecryptFromBase64(std::string_view cipherText) const;

private:
    KeyAndVector m_Key;
};

// RSA with the public key of a certificate and the private key of a PKCS#12 file; ASCII texts.
class CipherRsa {
public:
    void InitializePublicKey(ByteView bytes, int32_t index, int32_t length);
    void InitializePrivateKey(ByteView pfxBytes, const std::string& password);
    std::string EncryptToBase64(std::string_view plainText) const;
    std::string DecryptFromBase64(std::string_view text) const;
    Bytes Decrypt(ByteView bytes) const;

private:
    std::optional<RsaKey> mEncryptRsaCSP, mDecryptRsaCSP;
};
