#include "scenes/TitleComAccess.h"

#include <algorithm>

#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/Codec.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "features/legion/LegionDramaMgr.h"
#include "framework/util/GameSetting.h"
#include "game/GameUpdate.h"
#include "net/GameAddress.h"
#include "net/commands/Login.h"
#include "net/commands/SpecialFavor.h"
#include "net/commands/System.h"
#include "net/commands/User.h"
#include "platform/AdjustManagerQeld.h"
#include "platform/AtomManager.h"
#include "scenes/GameSceneBase.h"
#include "scenes/GameUuid.h"
#include "scenes/TitleMenuTitleLogo.h"
#include "story/GameTuto.h"
#ifdef DEVTOOLS
#include "net/commands/Debug.h"
#endif

namespace {
constexpr int32_t ANDROID = 4, IOS = 3, OTHER = 1;
using eCallPhase = TitleComAccess::eCallPhase;

struct Claim {
    int32_t code, status;
};

// Sends one command, whose reply Apply takes over; failures with a claimed code come back as that status.
template <class C>
class TitleNetAccess : public GameNetStepBase {
public:
    void InitStart() override { m_NetAccess = Send<C>(MakeKeys()); }
    int32_t ContCompleted() override { return Apply(static_cast<C&>(*m_NetAccess).data); }
    void ContError(int32_t& status) override {
        for (auto& claim : m_Claims)
            if (claim.code == m_NetAccess->ResultCode()) status = claim.status;
    }

protected:
    explicit TitleNetAccess(std::initializer_list<Claim> claims = {}) : m_Claims(claims) {}
    virtual typename C::Keys MakeKeys() { return {}; }
    virtual int32_t Apply(typename C::DecodeData&) { return eAccessStat::COMPLETE; }

private:
    std::vector<Claim> m_Claims;
};

class TitleNetFileVersionAccess : public TitleNetAccess<NetSystemGetFileVersion> {
public:
    ENUM(eAccessStat, ERROR = -1, WAIT, COMPLETE, FAILED, NEW_APRI);
    explicit TitleNetFileVersionAccess(eCallPhase phase)
        : TitleNetAccess({{-11, eAccessStat::NEW_APRI}}), m_CallPhase(phase) {}
    void InitStart() override {
        GameAddress::ResetAutoSelectUrl();
        if (m_CallPhase == eCallPhase::MENU) GameNetPostBase::SetCheckSkipReq();
        TitleNetAccess::InitStart();
    }
    NetSystemGetFileVersion::Keys MakeKeys() override {
        return {.ver = GameVersion::m_ApriVerName,
                .platform = GameSetting::ChkAndroid() ? ANDROID
                            : GameSetting::ChkIos()   ? IOS
                                                      : OTHER,
                .token = GameDefine::Token};
    }
    int32_t Apply(NetSystemGetFileVersion::DecodeData& reply) override {
        GameAddress::SetAutoSelectUrl(reply.gameUrl, reply.downloadUrl, reply.gvgUrl, reply.criUrl);
        GameAddress::SetApriStoreUrl(reply.storeUrl);
        GameAddress::SetMasterServerFg(reply.productFlag == 1);
        AdjustManagerQeld::Initialize(GameAddress::GetMasterServerFg());
        GameDefine::SetAesIv(reply.iv);
        return eAccessStat::COMPLETE;
    }
    void ContError(int32_t& status) override {
        TitleNetAccess::ContError(status);
        if (status == eAccessStat::NEW_APRI)
            GameAddress::SetApriStoreUrl(static_cast<NetSystemGetFileVersion&>(*m_NetAccess).data.storeUrl);
    }

private:
    eCallPhase m_CallPhase;
};

class TitleNetMainteAccess : public TitleNetAccess<NetSystemGetMaintenance> {
public:
    ENUM(eAccessStat, ERROR = -1, WAIT, COMPLETE, FAILED, MAINTE_NOW, NEW_APRI);
    explicit TitleNetMainteAccess(eCallPhase phase)
        : TitleNetAccess({{-19005, eAccessStat::MAINTE_NOW}, {-11, eAccessStat::NEW_APRI}}), m_CallPhase(phase) {}
    void InitStart() override {
        if (m_CallPhase == eCallPhase::MENU) GameNetPostBase::SetCheckSkipReq();
        TitleNetAccess::InitStart();
    }
    NetSystemGetMaintenance::Keys MakeKeys() override { return {.platform = ANDROID, .uuid = GameUuid::Uuid()}; }
    int32_t Apply(NetSystemGetMaintenance::DecodeData& reply) override {
        m_TermsVer = ToText(reply.tosVer);
        if (auto offset = ParseLong(reply.timeZoneOffset); offset && GameUpdate::Instance()) {
            GameClock& clock = *GameUpdate::Instance()->Clock();
            const TimeSpan before = clock.ServerTimeZoneOffset();
            clock.SetServerTimeZoneOffset(*offset);
            if (clock.ServerTimeZoneOffset() != before) {
                // What the server has told until now was taken for times of the device's zone.
                clock.m_DiffSecList.clear();
                clock.SetServerClockJdata(m_NetAccess->m_ResultJson, "st");
            }
        }
        if (GameUpdate::Instance()) GameUpdate::Instance()->SetAppleServerFg(reply.iosFlg == 1);
        struct Page {
            const std::string& url;
            void (*title)(std::string);
            void (*option)(std::string);
        };
        for (auto& [url, title, option] :
             {Page{reply.serviceUrl, GameAddress::SetTitleServiceUrl, GameOption::SetTermsServiceUrl},
              {reply.privacyUrl, GameAddress::SetTitlePrivacyUrl, GameOption::SetPrivacyPolicyUrl},
              {reply.contactUrl, GameAddress::SetTitleContactUrl, GameOption::SetCustomerUrl},
              {reply.contactCidUrl, GameAddress::SetTitleContactCidUrl, GameOption::SetCustomerCidUrl},
              {reply.officialUrl, GameAddress::SetTitleOfficialUrl, GameOption::SetOfficialSiteUrl}})
            if (!url.empty()) title(url), option(url);
        return eAccessStat::COMPLETE;
    }
    std::string m_TermsVer;

private:
    eCallPhase m_CallPhase;
};

template <class Keys>
Keys DeviceKeys() {
    Keys keys;
    keys.platform = ANDROID;
    keys.uuid = GameUuid::Uuid();
    keys.modelName = DeviceInfo::Name();
    keys.os = DeviceInfo::SystemText();
    keys.language = LanguageName(DeviceInfo::Language());
    keys.region = DeviceInfo::Country();
    keys.localtime = static_cast<int32_t>(DateTime::LocalOffset(DateTime::UtcNow()).TotalHours());
    keys.lowMode = GameOption::LowModeFlg();
    return keys;
}
void TakePlayer(int64_t userId, const std::string& sid, const std::string& code) {
    GameUser::m_UserId = userId;
    GameNetPostBase::SetSessionId(sid);
    GameNetPostBase::SetUserId(userId);
    GameUser::m_CustomerCode = code;
}

ENUM(eLoginStat, ERROR = -1, WAIT, COMPLETE, FAILED, NEW_PLAYER, LOGIN_ID_LESS);

template <class Reply>
int32_t ApplyLogin(const Reply& reply, bool byDevice) {
    GameUser::m_UserName = reply.userName;
    if (byDevice && reply.userName.empty()) {  // the device keeps its last code, which may lead him back
        GameUser::m_UserId = -1;
        GameUser::m_CustomerCode.clear();
    } else {
        TakePlayer(reply.userId, reply.sid, reply.code);
        GameOption::SetCustomerCode(reply.code);
    }
    GameUser::m_LastSeqId = reply.seqId;
    return reply.userName.empty() ? eLoginStat::NEW_PLAYER : eLoginStat::COMPLETE;
}

class TitleNetLoginAccess : public TitleNetAccess<NetLoginLoginSp> {
public:
    NetLoginLoginSp::Keys MakeKeys() override { return DeviceKeys<NetLoginLoginSp::Keys>(); }
    int32_t Apply(NetLoginLoginSp::DecodeData& reply) override { return ApplyLogin(reply, true); }
};

#ifdef DEVTOOLS
// Developers may enter as any player, by number alone.
class TitleNetDebugLoginAccess : public TitleNetAccess<NetDebugLogin> {
public:
    TitleNetDebugLoginAccess() : TitleNetAccess({{-10201, eLoginStat::LOGIN_ID_LESS}}) {}
    NetDebugLogin::Keys MakeKeys() override { return {.loginId = GameUser::m_LoginId, .platform = ANDROID}; }
    int32_t Apply(NetDebugLogin::DecodeData& reply) override { return ApplyLogin(reply, false); }
    void ContError(int32_t& status) override {
        TitleNetAccess::ContError(status);
        if (status == eLoginStat::LOGIN_ID_LESS) GameOption::SetCustomerCode("");
    }
};
#endif

template <class Reply>
void TakeNewPlayer(const Reply& reply) {
    GameUser::m_UserName = reply.userName;
    TakePlayer(reply.userId, reply.sid, reply.code);
    GameOption::SetCustomerCode(reply.code);
}

class TitleNetNewPlayerAccess : public TitleNetAccess<NetLoginRegistUserNameSp> {
public:
    ENUM(eAccessStat, ERROR = -1, WAIT, COMPLETE, FAILED, NG_WORD);
    explicit TitleNetNewPlayerAccess(std::string name)
        : TitleNetAccess({{-10108, eAccessStat::NG_WORD}}), m_Name(std::move(name)) {}
    NetLoginRegistUserNameSp::Keys MakeKeys() override {
        auto keys = DeviceKeys<NetLoginRegistUserNameSp::Keys>();
        keys.userName = m_Name;
        return keys;
    }
    int32_t Apply(NetLoginRegistUserNameSp::DecodeData& reply) override {
        TakeNewPlayer(reply);
        return eAccessStat::COMPLETE;
    }

private:
    std::string m_Name;
};

#ifdef DEVTOOLS
class TitleNetDebugNewPlayerAccess : public TitleNetAccess<NetDebugRegistUserName> {
public:
    explicit TitleNetDebugNewPlayerAccess(std::string name)
        : TitleNetAccess({{-10108, TitleNetNewPlayerAccess::eAccessStat::NG_WORD}}), m_Name(std::move(name)) {}
    NetDebugRegistUserName::Keys MakeKeys() override { return {.loginId = GameUser::m_LoginId, .userName = m_Name}; }
    int32_t Apply(NetDebugRegistUserName::DecodeData& reply) override {
        TakeNewPlayer(reply);
        return eAccessStat::COMPLETE;
    }

private:
    std::string m_Name;
};
#endif

class TitleNetGetTutorialAccess : public TitleNetAccess<NetUserGetTutorialList> {
public:
    int32_t Apply(NetUserGetTutorialList::DecodeData& reply) override {
        if (reply.tutorialList.IsPresent()) GameTuto::Instance()->SetTutoListSave(reply.tutorialList);
        return eAccessStat::COMPLETE;
    }
};

ENUM(eInterlockStat, ERROR = -1, WAIT, COMPLETE, FAILED, ACCOUNT_FAILED);
template <class C>
class TitleNetInterlockAccess : public TitleNetAccess<C> {
public:
    TitleNetInterlockAccess()
        : TitleNetAccess<C>({{-20230, eInterlockStat::ACCOUNT_FAILED}, {-20229, eInterlockStat::ACCOUNT_FAILED}}) {}
    typename C::Keys MakeKeys() override {
        LegionDramaMgr::Release();
        return {.platform = ANDROID,
                .uuid = GameUuid::Uuid(),
                .code = GameUser::m_CustomerCode,
                .pass = GameUser::m_CustomerPassward};
    }
};

class TitleNetCustomerPwdAccess : public TitleNetAccess<NetLoginSetCustomerPwd> {
public:
    ENUM(eAccessStat, ERROR = -1, WAIT, COMPLETE, FAILED, PASSWORD_ERROR);
    TitleNetCustomerPwdAccess() : TitleNetAccess({{-20220, eAccessStat::PASSWORD_ERROR}}) {}
    NetLoginSetCustomerPwd::Keys MakeKeys() override {
        return {.platform = ANDROID, .pass = GameUser::m_CustomerPassward};
    }
};

class TitleNetVazedarAccess : public TitleNetAccess<NetSpecialFavorGetSerialReward> {
public:
    explicit TitleNetVazedarAccess(std::string url) : m_Url(std::move(url)) {}
    NetSpecialFavorGetSerialReward::Keys MakeKeys() override { return {.uri = ToBase64(m_Url)}; }
    int32_t Apply(NetSpecialFavorGetSerialReward::DecodeData&) override {
        AtomManager::Instance()->EraseURLScheme(m_Url);
        return eAccessStat::COMPLETE;
    }
    // These speak of the link itself: a bad one must not come back at every start. After any other it is sent again.
    void ContError(int32_t& status) override {
        const int32_t code = m_NetAccess->ResultCode();
        if (!IsClaimed(code)) return;
        AtomManager::Instance()->EraseURLScheme(m_Url);
        status = code;
    }
    static bool IsClaimed(int32_t code) {
        return std::ranges::count(NetSpecialFavorGetSerialReward::CLAIMED, code) > 0;
    }

private:
    std::string m_Url;
};
}  // namespace

void TitleLoginAccess::InitStart() {
    if (GameUser::m_LoginId.empty()) m_NetAccess = Send<NetLoginLoginSp>(DeviceKeys<NetLoginLoginSp::Keys>());
}
int32_t TitleLoginAccess::ContCompleted() {
    auto& reply = static_cast<NetLoginLoginSp&>(*m_NetAccess).data;
    GameUser::m_UserName = reply.userName;
    GameUser::m_UserId = reply.userId;
    GameNetPostBase::SetSessionId(reply.sid);
    GameNetPostBase::SetUserId(reply.userId);
    return reply.userName.empty() ? eAccessStat::NEW_PLAYER : eAccessStat::COMPLETE;
}
void TitleLoginAccess::ContError(int32_t& status) {
    if (GameUser::m_LoginId.empty() || m_NetAccess->ResultCode() == -10201) status = eAccessStat::LOGIN_ID_LESS;
}

// --- The jobs

TitleComAccess::TitleComAccess() { JobAdd(&TitleComAccess::CallbackContAccess); }

bool TitleComAccess::IsReady() {
    return m_StepAccess == eStepAccess::COMPLETE || (m_ErrorPageEnds && GameSceneBase::ChkErrorAccess());
}

void TitleComAccess::CallbackContAccess() {
    try {
        if (m_StepAccess == eStepAccess::START) {
            m_NetAccess = CreateAccess();
            m_StepAccess = eStepAccess::WAIT;
        }
        if (m_StepAccess == eStepAccess::WAIT) {
            int32_t status = m_NetAccess->ContMain();
            if (status == GameNetStepBase::eAccessStat::COMPLETE ||
                (status != GameNetStepBase::eAccessStat::WAIT && TakeStatus(status)))
                m_StepAccess = eStepAccess::COMPLETE;
        }
    } catch (const std::exception& error) {
        if (!m_CatchesExceptions) throw;
        LogError(error.what());
        m_ExceptionError = true;
        m_StepAccess = eStepAccess::COMPLETE;
    }
}

Ptr<GameNetStepBase> TitleComFileVersionAccess::CreateAccess() { return New<TitleNetFileVersionAccess>(m_CallPhase); }
bool TitleComFileVersionAccess::TakeStatus(int32_t status) {
    return m_NewApriFg = status == TitleNetFileVersionAccess::eAccessStat::NEW_APRI;
}

Ptr<GameNetStepBase> TitleComMainteAccess::CreateAccess() { return New<TitleNetMainteAccess>(m_CallPhase); }
bool TitleComMainteAccess::TakeStatus(int32_t status) {
    m_MainteFg = status == TitleNetMainteAccess::eAccessStat::MAINTE_NOW;
    m_NewApriFg = status == TitleNetMainteAccess::eAccessStat::NEW_APRI;
    return m_MainteFg || m_NewApriFg;
}
const std::string& TitleComMainteAccess::TermsVer() const {
    static const std::string none;
    auto* access = As<TitleNetMainteAccess>(m_NetAccess);
    return access ? access->m_TermsVer : none;
}

Ptr<GameNetStepBase> TitleComLoginAccess::CreateAccess() {
#ifdef DEVTOOLS
    if (!GameUser::m_LoginId.empty()) return New<TitleNetDebugLoginAccess>();
#endif
    return New<TitleNetLoginAccess>();
}
bool TitleComLoginAccess::TakeStatus(int32_t status) {
    m_NewPlayerFg = status == eLoginStat::NEW_PLAYER;
    m_LoginIdLess = status == eLoginStat::LOGIN_ID_LESS;
    return m_NewPlayerFg || m_LoginIdLess;
}

Ptr<GameNetStepBase> TitleComNewPlayerAccess::CreateAccess() {
#ifdef DEVTOOLS
    if (!GameUser::m_LoginId.empty()) return New<TitleNetDebugNewPlayerAccess>(m_Name);
#endif
    return New<TitleNetNewPlayerAccess>(m_Name);
}
bool TitleComNewPlayerAccess::TakeStatus(int32_t status) {
    return m_NgWordFg = status == TitleNetNewPlayerAccess::eAccessStat::NG_WORD;
}

Ptr<GameNetStepBase> TitleComGetTutorialAccess::CreateAccess() { return New<TitleNetGetTutorialAccess>(); }

Ptr<GameNetStepBase> TitleComInterlockAccess::CreateAccess() {
    if (m_CallScene == eCallScene::OPTION) return New<TitleNetInterlockAccess<NetLoginInterlockInGame>>();
    return New<TitleNetInterlockAccess<NetLoginInterlock>>();
}
bool TitleComInterlockAccess::TakeStatus(int32_t status) {
    m_AccountFailedFg = status == eInterlockStat::ACCOUNT_FAILED;
    if (m_AccountFailedFg) m_ErrorCode = m_NetAccess->m_NetAccess->ResultCode();
    return m_AccountFailedFg;
}

Ptr<GameNetStepBase> TitleComCustomerPwdAccess::CreateAccess() { return New<TitleNetCustomerPwdAccess>(); }
bool TitleComCustomerPwdAccess::TakeStatus(int32_t status) {
    if (status != TitleNetCustomerPwdAccess::eAccessStat::PASSWORD_ERROR) return false;
    m_ErrorCode = m_NetAccess->m_NetAccess->ResultCode();
    return true;
}

void TitleComVazedarAccess::SetSendData(std::string url, TitleMenuTitleLogo* titleMenu) {
    m_Url = std::move(url);
    m_TitleMenu = titleMenu;
}
Ptr<GameNetStepBase> TitleComVazedarAccess::CreateAccess() { return New<TitleNetVazedarAccess>(m_Url); }
bool TitleComVazedarAccess::TakeStatus(int32_t status) {
    if (!TitleNetVazedarAccess::IsClaimed(status)) return false;
    if (m_TitleMenu) m_TitleMenu->SetErrorCode(status);
    return true;
}
