#include "engine/base/Codec.h"

#include <gtest/gtest.h>

namespace {
Bytes Hex(std::string_view text) { return *FromHex(text); }

TEST(Codec, AgreesWithPublishedValues) {
    EXPECT_EQ(ToHex(Md5("abc")), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(ToHex(Sha1("abc")), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(ToHex(Sha256("abc")), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    EXPECT_EQ(ToHex(Pbkdf2Sha1("password", "salt", 2, 20)), "ea6c014dc72d6f8ccd1ed92ace1d41f0d8de8957");
    // The first block of the AES-256-CBC example of NIST SP 800-38A.
    Bytes key = Hex("603deb1015ca71be2b73aef0857d77811f352c073b6108d72d9810a30914dff4");
    Bytes vector = Hex("000102030405060708090a0b0c0d0e0f");
    Bytes secret = *AesEncrypt(Hex("6bc1bee22e409f96e93d7e117393172a"), key, vector);
    EXPECT_EQ(ToHex(secret).substr(0, 32), "f58c4c04d6e5f1ba779eabfb5f7bfbd6");
    EXPECT_EQ(ToHex(*AesDecrypt(secret, key, vector)), "6bc1bee22e409f96e93d7e117393172a");
}

TEST(Codec, AesRefusesWhatItCannotRead) {
    Bytes key(32, 1), other(32, 2), vector(16, 3);
    Bytes secret = *AesEncrypt("", key, vector);
    EXPECT_EQ(secret.size(), 16u);
    EXPECT_TRUE(AesDecrypt(secret, key, vector)->empty());
    EXPECT_FALSE(AesDecrypt(secret, other, vector));
    secret.pop_back();
    EXPECT_FALSE(AesDecrypt(secret, key, vector));
    EXPECT_FALSE(AesDecrypt("", key, vector));
    EXPECT_FALSE(AesEncrypt("a", "short", vector));
}

TEST(Codec, Base64) {
    struct {
        const char *plain, *coded;
    } cases[] = {{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xFB\xFF", "+/8="}};
    for (auto& c : cases) {
        EXPECT_EQ(ToBase64(c.plain), c.coded);
        EXPECT_EQ(ByteView(*FromBase64(c.coded)).Text(), c.plain);
    }
    EXPECT_EQ(ByteView(*FromBase64("Zm\r\n9v\n")).Text(), "foo");
    for (auto damaged : {"Zg", "Zg=", "Z===", "Zg==Zg==", "Zm9-", "====", "Z"})
        EXPECT_FALSE(FromBase64(damaged)) << damaged;
}

TEST(Codec, InflateNeitherHangsNorExplodes) {
    std::string text;
    for (int i = 0; i < 20000; ++i) text += std::to_string(i * i);
    Bytes packed = Deflate(text);
    EXPECT_EQ(ByteView(*Inflate(packed)).Text(), text);
    EXPECT_TRUE(Inflate(Deflate(""))->empty());
    EXPECT_FALSE(Inflate(packed, text.size() - 1));
    EXPECT_EQ(Inflate(packed, text.size())->size(), text.size());
    packed.resize(packed.size() / 2);
    EXPECT_FALSE(Inflate(packed));
    EXPECT_FALSE(Inflate(""));
    EXPECT_FALSE(Inflate("\xFF\xFF\xFF"));
}

TEST(Codec, GuidsAreWellFormedAndDiffer) {
    std::string one = RandomGuid(), two = RandomGuid();
    EXPECT_NE(one, two);
    EXPECT_EQ(one.size(), 36u);
    for (size_t at : {8, 13, 18, 23}) EXPECT_EQ(one[at], '-');
    EXPECT_EQ(one[14], '4');
}
}  // namespace
