#include "ui/WebViewLayoutStack.h"

#include "data/player/GameOption.h"
#include "engine/base/Text.h"
#include "framework/screen/MenuMan.h"
#include "framework/util/GameSetting.h"
#include "game/GameUpdate.h"
#include "ui/WebViewLayoutMenu.h"

namespace {
// Some addresses come with the maintenance reply and are kept in the options.
std::string AddressOf(UrlDefine::eUrlType type) {
    switch (type) {
        case UrlDefine::eUrlType::TERMS_SERVICE:
            return GameOption::m_TermsServiceUrl;
        case UrlDefine::eUrlType::PRIVACY_POLICY:
            return GameOption::m_PrivacyPolicyUrl;
        case UrlDefine::eUrlType::CUSTOMER:
            return GameOption::m_CustomerCidUrl;
        case UrlDefine::eUrlType::CUSTOMER_NO_CID:
            return GameOption::m_CustomerUrl;
        case UrlDefine::eUrlType::OFFICIAL_SITE:
            return GameOption::m_OfficialSiteUrl;
        default:
            return UrlDefine::GetUrl(type);
    }
}
}  // namespace

WebViewLayoutStack::WebViewLayoutStack(std::string title, UrlDefine::eUrlType url, bool use_cid)
    : WebViewLayoutStack(std::move(title), AddressOf(url), use_cid, UrlDefine::GetBrowserFlg(url)) {}

void WebViewLayoutStack::ComInsert() {
    if (m_Url.empty()) return MenuMan::MenuStackPop(this);
    if (!m_UseCidFlg) return;
    ComCreate<UserGetEncryptedCodeAccessCom>()->SetSendData(
        [self = Ref<WebViewLayoutStack>(this)](const std::string& code) {
            if (self) self->m_Cid = code;
        });
}

void WebViewLayoutStack::MenuInsert() {
    m_Url = Replace(m_Url, "[cid]", m_Cid);
    if (m_BrowserFlg || !GameSetting::ChkPhone()) {
        ComUpdate::SetOpenBrowser(m_Url);
        return MenuMan::MenuStackPop(this);
    }
    auto menu = MenuCreate<WebViewLayoutMenu>();
    menu->m_TitleText = m_TitleText;
    menu->m_HeaderText = m_HeaderText;
    menu->m_Url = m_Url;
}
