#pragma once
#include "platform/Common.h"

// How the links that launch the game are recognised and kept.
struct AppPreference {
    static void DebugLogDefinition_setDebug(bool) {}
    static void AtomDefinition_setCustomScheme(const std::string& scheme) { s_CustomScheme = scheme; }
    static void AtomDefinition_setPrefsKeyCustomScheme(const std::string& key) { s_PrefsKey = key; }
    static void AtomDefinition_setCustomSchemeDelimiter(const std::string& delimiter) { s_Delimiter = delimiter; }
    static inline std::string s_CustomScheme, s_PrefsKey, s_Delimiter;
};

// Takes the address that launched the program into the stored list.
struct AtomHandler {
    static bool AnalyzeCustomScheme();  // true: it has begun
    static bool IsReady() { return s_Ready; }
    static std::string GetURLSchemeList(const std::string& key);
    static void SetURLSchemeList(const std::string& key, const std::string& text);
    static inline bool s_Ready = false;
};

// The links that launched the game and whose rewards are still to be fetched. They stay over restarts.
class AtomManager : public OKTFW::Common::Singleton<AtomManager> {
public:
    ENUM(State, None, Init, WaitAnalyze, SendURLScheme);
    class Verbose : public OKTFW::Common::Verbose<Verbose> {};
    AtomManager();

    std::string GetURLScheme() const;  // the first one, or empty
    int32_t GetURLSchemeNum() const;
    void AddURLScheme(const std::string& urlScheme);  // only ones of the game's own scheme
    void EraseURLScheme(const std::string& urlScheme);
    void ClearStoredURLScheme();
    bool IsReady() const { return AtomHandler::IsReady(); }

    virtual std::string CustomScheme() const { return "sample.atom"; }
    virtual std::string PrefsKeyCustomScheme() const { return "AtomScheme"; }
    virtual std::string CustomSchemeDelimiter() const { return ";"; }
    virtual bool AtomReward(const std::string& urlScheme, std::function<void(bool)> resultCallback) = 0;
    virtual bool IsRequestBusy() const = 0;
    virtual bool IsRewardProcessReady() const = 0;
    virtual std::string GetURLSchemeAtom() const { return GetURLScheme(); }

    void Start() override;
    void Update() override { m_Mode.proc(); }
    void OnPause(bool paused) override;

protected:
    std::vector<std::string> Stored() const;
    void Store(const std::vector<std::string>& links);
    OKTFW::Common::Mode m_Mode;
};

class AtomManagerQeld : public AtomManager {
public:
    std::string CustomScheme() const override { return customScheme; }
    bool AtomReward(const std::string& urlScheme, std::function<void(bool)> resultCallback) override;
    bool IsRequestBusy() const override { return false; }
    bool IsRewardProcessReady() const override { return true; }

    std::string customScheme = "qeld.atom";
    std::function<void(bool)> m_ResultCallback;
    static inline std::string url, infoMsg;
    static inline int32_t rewardID = 0;
};

// For games that react to the newest link.
class AtomManagerApp : public AtomManager {
public:
    std::string urlSchemes() const { return AtomHandler::GetURLSchemeList(PrefsKeyCustomScheme()); }
    void EraseNotAtomURLScheme();
    std::string GetURLSchemeByKeyword(const std::string& prefix) const;
    std::string GetURLSchemeAtom() const override { return GetURLSchemeByKeyword(CustomScheme()); }
};

// Put into a scene, it makes the manager's object and ends its own.
class AtomInitializer : public Component {
public:
    class Verbose : public OKTFW::Common::Verbose<Verbose> {};
    void Awake() override;
    std::string gameObjectName = "AtomManager", classNameManager = "AtomManagerQeld";
};

// Of the push service: a build for phones sets them (-DPUSH_SECRET_KEY=...).
#ifndef PUSH_SECRET_KEY
#define PUSH_SECRET_KEY ""
#endif
#ifndef PUSH_SENDER_ID
#define PUSH_SENDER_ID ""
#endif

namespace Framework {
struct AppModuleSetting {
    std::string _qbellAppid = "qeld.dev", _qbellApiversion = "1.6.0";
    std::string _qbellAndroidSecretkey = PUSH_SECRET_KEY, _qbellAndroidSenderid = PUSH_SENDER_ID;
};
struct AppModuleSettings {
    ENUM(eTARGET, PROD, DEV);
    static inline std::vector<AppModuleSetting> _settings{{}};
    static eTARGET currentTarget() { return eTARGET::PROD; }
    static const AppModuleSetting& currentSettings() { return _settings[currentTarget()]; }
    static const std::string& qbellAppid() { return currentSettings()._qbellAppid; }
    static const std::string& qbellApiversion() { return currentSettings()._qbellApiversion; }
    static const std::string& qbellAndroidSecretkey() { return currentSettings()._qbellAndroidSecretkey; }
    static const std::string& qbellAndroidSenderid() { return currentSettings()._qbellAndroidSenderid; }
};
}  // namespace Framework
