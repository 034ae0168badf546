#include "assets/ComNetFile.h"

#include "assets/AssetsTest.h"
#include "assets/CryptoUtils.h"
#include "data/GameDefine.h"
#include "engine/render/PictureWorkers.h"

namespace {
struct DataFiles : AssetsTest {
    template <class File>
    Ptr<ComNetFile> Fetch(std::shared_ptr<File> file, const std::string& name) {
        auto net = New<ComNetFile>(file, ComNetFile::DataServerAddress() + name, false, false);
        Run([&] { return net->GetProgress() >= 1 || net->IsGivenUp(); });
        return net;
    }
    std::string Text(const std::string& name) {
        auto file = std::make_shared<StringDownloadFile>();
        return Fetch(file, name)->IsGivenUp() ? "given up" : file->mStringData;
    }
    std::string Stored(const std::string& name) { return GameAddress::GetStoragePathSimple() + name; }
};

TEST_F(DataFiles, AreDecodedAndKeptOnTheDevice) {
    // Texts of any length come whole.
    for (size_t length : {0u, 12u, 500'000u, 1'000'001u}) {
        SCOPED_TRACE(length);
        std::string name = "Conv/Param/t" + std::to_string(length), text(length, 'x');
        Serve(name + "_conv.bytes", Enciphered(text));
        EXPECT_EQ(Text(name + ".bytes"), text);
        server->AddFault({"/data/", "status 500", 99});
        auto file = std::make_shared<BinaryDownloadFile>();
        auto again = New<ComNetFile>(file, ComNetFile::DataServerAddress() + name + ".bytes", false, false);
        EXPECT_EQ(again->GetProgress(), 1) << "a stored copy is there at once";
        EXPECT_EQ(file->mBinaryData, ByteView(text).Copy());
        server->ClearFaults();
    }
    EXPECT_EQ(Asked("t12_conv.bytes"), 1);
}

TEST_F(DataFiles, SurviveDamage) {
    const std::string good = Enciphered("content"), path = "Conv/Param/a_conv.bytes";
    auto wrongKey = ToBase64(*AesEncrypt(Deflate("content"), Bytes(32, 1), Bytes(16, 2)));
    for (auto& [what, stored] :
         std::vector<std::pair<const char*, std::string>>{{"empty", ""},
                                                          {"cut", good.substr(0, good.size() / 2)},
                                                          {"no Base64", "<html>"},
                                                          {"another key", wrongKey}}) {
        SCOPED_TRACE(what);
        Serve(path, good);
        ASSERT_TRUE(WriteFile(Stored(path), stored));
        int32_t before = Asked(path);
        EXPECT_EQ(Text("Conv/Param/a.bytes"), "content");
        EXPECT_EQ(Asked(path), before + 1) << "fetched in place of the damaged copy";
        EXPECT_EQ(ReadTextFile(Stored(path)).ValueOr(""), good);

        // What the server sends damaged is fetched once more.
        ASSERT_TRUE(DeleteFile(Stored(path)));
        server->AddFault({"/data/", "body " + stored});
        EXPECT_EQ(Text("Conv/Param/a.bytes"), "content");
        ASSERT_TRUE(DeleteFile(Stored(path)));
        server->AddFault({"/data/", "body " + stored, 2});
        EXPECT_EQ(Text("Conv/Param/a.bytes"), "given up");
        EXPECT_EQ(GameSceneBase::ErrorCode(), -5);
        EXPECT_FALSE(FileExists(Stored(path)));
        ClearErrorPage();
    }
}

TEST_F(DataFiles, ComeWithoutAPlaceToKeepThem) {
    Serve("Conv/Param/a_conv.bytes", Enciphered("content"));
    ASSERT_TRUE(WriteFile(folder + "/device/cache/vorn/qeld/Conv", "a file where the folder should be"));
    EXPECT_EQ(Text("Conv/Param/a.bytes"), "content");
    // Names that lead out of the folder are fetched and never stored.
    Text("Conv/../../../../../outside_conv.bytes");
    EXPECT_FALSE(FileExists(folder + "/outside_conv.bytes"));
    for (auto& file : ListFiles(folder + "/device")) EXPECT_FALSE(file.ends_with("outside_conv.bytes")) << file;
    ClearErrorPage();
    // Before the server has named an address nothing is taken from or put into the storage folder.
    GameAddress::ResetAutoSelectUrl();
    GameVersion::m_FileVerName = "0";
    EXPECT_EQ(Text("Conv/Param/a.bytes"), "given up");
}

TEST_F(DataFiles, TexturesAreKeptAsPixels) {
    Texture drawn(3, 2);
    drawn.SetPixels({{1, 2, 3}, {4, 5, 6}, {7, 8, 9}, {10, 11, 12, 0}, {13, 14, 15}, {16, 17, 18, 128}});
    const Bytes raw = ComNetFile::MakeRawDataFromTexture(drawn);
    ASSERT_EQ(raw.size(), 3 * 2 * 4 + 16u);
    EXPECT_EQ(ComNetFile::MakeTextureFromRawData(raw)->Pixels(), drawn.Pixels());

    Serve("Image/a.png", EncodePng({3, 2, drawn.Pixels()}));
    auto fetch = [&](const std::string& name) {
        auto file = std::make_shared<TextureDownloadFile>();
        auto net = New<ComNetFile>(file, ComNetFile::DataServerAddress() + "Image/" + name);
        Run([&] { return net->GetProgress() >= 1 || net->IsGivenUp(); });
        PictureWorkers::Wait();  // the copy is written beside the game
        return file;
    };
    EXPECT_EQ(fetch("a.png")->mTextureData->Width(), 3);
    EXPECT_EQ(fetch("a.png")->mTextureData->Height(), 2);
    EXPECT_EQ(Asked("a.png"), 1);
    auto with = [&](size_t at, uint8_t value) {
        Bytes changed = raw;
        changed[at] = value;
        return changed;
    };
    const Bytes damaged[] = {{},
                             Bytes(15, 0),
                             Bytes(16, 0),
                             with(raw.size() - 16, 4),
                             with(raw.size() - 13, 0xff),
                             with(raw.size() - 8, 9),
                             Bytes(raw.begin() + 1, raw.end())};
    int32_t asked = 1;
    for (auto& copy : damaged) {
        ASSERT_TRUE(WriteFile(Stored("Image/a.png"), copy));
        EXPECT_EQ(fetch("a.png")->mTextureData->Width(), 3);
        EXPECT_EQ(Asked("a.png"), ++asked);
    }
    // A picture that is missing, or none at all, is the error texture and is asked for again.
    Serve("Image/text.png", "no picture");
    for (const char* name : {"missing.png", "text.png"}) {
        for (int i = 1; i <= 2; ++i) {
            EXPECT_TRUE(fetch(name)->mIsErrorTexture);
            EXPECT_EQ(Asked(name), i);
        }
        EXPECT_EQ(fetch(name)->mTextureData, Texture::Error());
    }
}

TEST_F(DataFiles, WhatTheDecoderGives) {
    const std::string vector = ToBase64(Bytes(16, 7));
    auto secret = CryptoUtils::Encrypt("plain", vector);
    ASSERT_TRUE(secret);
    EXPECT_EQ(ByteView(*AesDecrypt(*FromBase64(*secret), *FromBase64(DATA_AES_KEY), Bytes(16, 7))).Text(), "plain");
    EXPECT_FALSE(CryptoUtils::Encrypt("plain", "no vector"));
    GameDefine::SetAesIv(vector);  // from the file-version reply
    auto file = ToBase64(*AesEncrypt(Deflate("plain"), *FromBase64(DATA_AES_KEY), Bytes(16, 7)));
    EXPECT_EQ(CryptoUtils::GetStringData(file).ValueOr(""), "plain");
    GameDefine::SetAesIv("");
    EXPECT_FALSE(CryptoUtils::GetStringData(file));
}
}  // namespace
