#pragma once
#include "engine/base/Base.h"

class GameSetting {
public:
    static constexpr int32_t FRAME_RATE = 30;
    static constexpr float FRAME_SEC = 1.0f / 30;
    static int32_t GetFrameRate() { return FRAME_RATE; }
    static float ConvFrameToSec(int32_t frames) { return static_cast<float>(frames) / FRAME_RATE; }
    static int32_t ConvSecToFrame(float seconds) { return ToInt(seconds * FRAME_RATE); }
    static bool ChkPhone() { return ChkAndroid() || ChkIos(); }
    static bool ChkAndroid();
    static bool ChkIos();
    static bool ChkStandAlone();
    static bool ChkWindows() { return false; }  // the engine has no editor
    static bool ChkPc() { return ChkStandAlone() || ChkWindows(); }
};

class GameVersion {
public:
    static constexpr int32_t ASSET_BUNDLE_VERSION = 171130;
    static inline std::string m_FileVerName = "0";  // of the downloaded data, as each reply names it in "fv"
    static inline std::string m_ApriVerName = "0.0.0";
    static inline int32_t m_FileVerNo = 0;
    static inline int32_t m_ApriVerNumber = 0;

    static void InitApriVersion();
    static void GetConvApriVersion(int32_t& number, std::string_view text);  // "2.10.3" is 21003, less than 3 parts 0
    static bool ChkNewApriUpdate(std::string_view text);
    static const std::string& GetPublicAndBuildVersion() { return m_ApriVerName; }
    static const std::string& FileVerName() { return m_FileVerName; }
    static void SetFileVerName(std::string value) { m_FileVerName = std::move(value); }
    static const std::string& ApriVerName() { return m_ApriVerName; }
    static void SetApriVerName(std::string value) { m_ApriVerName = std::move(value); }
    static int32_t FileVerNo() { return m_FileVerNo; }
    static void SetFileVerNo(int32_t value) { m_FileVerNo = value; }
};

class AppEnv {
public:
    ENUM(LetterBoxDirection, TopBottom, LeftRight, Count);
    ENUM(RegionType, Japan, Count);
    ENUM(BuildType, Production, Count);
    ENUM(ServerType, name, Count);
    static constexpr float BaseWidth = 1334, BaseHeight = 750;
    static constexpr int32_t BuildTime = 1475113378;

    static inline LetterBoxDirection letterBoxDirection = LetterBoxDirection::TopBottom;
    static inline RegionType Region = RegionType::Japan;
    static inline BuildType Build = BuildType::Production;
    static inline ServerType actionServerType, fileServerType, paymentServerType;
    static inline std::string actionServerUrl[] = {"url"}, fileServerUrl[] = {"url"}, paymentServerUrl[] = {"url"};

    static std::string GetStreamingAssetFilePath(const std::string& name);
    static std::string GetStorageFilePath(const std::string& name);
    static std::string GetFileServerUrl(const std::string& name) { return fileServerUrl[fileServerType] + name; }
    static std::string GetActionRootUrl() { return actionServerUrl[actionServerType]; }
};
