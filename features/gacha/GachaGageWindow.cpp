#include "features/gacha/GachaGageWindow.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "features/gacha/GachaGauge.h"
#include "features/gacha/GachaMoney.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"

using B = eUiBtnType_;

namespace {
class GachaSelectGageForm : public HomeWindowForm {
public:
    using When = GachaGageWindowStack::eWhen;
    GachaSelectGageForm(When when, float rate, int32_t image, GachaGageWindowStack::Answered answered)
        : HomeWindowForm(
              {when == When::BEFORE_DRAW ? "m_gacha/root_m_gacha_sel_max_02" : "m_gacha/root_m_gacha_sel_max_01"}),
          m_When(when),
          m_Rate(rate),
          m_Image(image),
          m_Answered(std::move(answered)) {
        Gone = [told = m_Answered] { told(B::Close); };
    }

protected:
    void Fill() override {
        auto& window = Window();
        const auto show = [&](std::initializer_list<std::pair<int32_t, int32_t>> texts) {
            for (auto [text, message] : texts) window.SetText(text, ComMes(message));
        };
        if (m_When == When::BEFORE_DRAW) {
            show({{0, 180}, {1, 181}, {2, 182}, {3, 183}, {5, 2314}});
            window.SetBtnText(B::Btn00, UiMes(ui_OK));
            window.SetBtnText(B::Cancel, UiMes(ui_Cancel));
        } else {
            show({{0, 178}, {1, 179}, {2, 2314}});
        }
        window.SetText(10, ComMes(common_PercentNum, {std::to_string(static_cast<int32_t>(m_Rate * 100 + 0.01f))}));
        GachaGauge::Show(window, m_Rate);
        GachaGauge::ShowFrame(window, m_Image, true);
    }
    void PushBtn(eUiBtnType type) override {
        if (type != B::Btn00 && type != B::Btn04 && type != B::Cancel) return;
        Gone = [told = m_Answered, type] { told(type); };
        Close();
    }

private:
    const When m_When;
    const float m_Rate;
    const int32_t m_Image;
    const GachaGageWindowStack::Answered m_Answered;
};

class GachaScoutGageAnimDialogForm : public HomeWindowForm {
public:
    using Stack = MenuGachaScoutGageAnimDialogStack;
    GachaScoutGageAnimDialogForm(Stack::sGage gage, std::string message, GachaGageWindowStack::Answered answered)
        : HomeWindowForm({"m_gacha/root_m_gacha_sel_max_03"}),
          m_Message(std::move(message)),
          m_Now(GachaGauge::Rate(gage.before, gage.max)),
          m_After(GachaGauge::Rate(gage.after, gage.max)),
          m_Answered(std::move(answered)) {
        Gone = [told = m_Answered] { told(B::Close); };
    }

protected:
    void Fill() override {
        Window().SetText(0, m_Message);
        Window().SetBtnText(B::Btn04, UiMes(ui_OK));
        GachaGauge::ShowFrame(Window(), 0, true);
        ShowRate();
    }
    // A full bar flashes, and the next one begins.
    void Cont() override {
        constexpr float WAIT_SEC = 0.4f, BAR_SEC = 1.2f;
        const float sec = GameUpdate::GetFrameSec();
        if ((m_Wait += sec) < WAIT_SEC || m_Now >= m_After) return;
        const float before = m_Now, full = std::floor(before) + 1;
        m_Now = std::min({before + sec / BAR_SEC, m_After, full});
        if (m_Now >= full) {
            m_Wait = 0;
            Window().SetLayerAnime("sw_anim_m_gacha_gage_up_01", "s_00", "e_00", false);
            GameSound::Instance()->PlaySeSys(eSeSys::LVUP_GAGE);
        }
        ShowRate();
    }
    void PushBtn(eUiBtnType type) override {
        if (type != B::Btn04) return;
        Gone = [told = m_Answered] { told(B::Btn04); };
        Close();
    }

private:
    void ShowRate() {
        GachaGauge::Show(Window(), m_Now);
        Window().SetText(1, std::to_string(ToInt(m_Now * 100 + 0.01f)) + "％");
    }
    const std::string m_Message;
    float m_Now, m_Wait = 0;
    const float m_After;
    const GachaGageWindowStack::Answered m_Answered;
};

class GachaRsourceInfoForm : public HomeWindowForm {
public:
    explicit GachaRsourceInfoForm(GachaMoney money)
        : HomeWindowForm({"mw_status/root_mw_status_item"}), m_Money(money) {}
    void ContRelease() override {
        if (m_CardItem) m_CardItem->ReleaseLayout();
        HomeWindowForm::ContRelease();
    }

protected:
    void Fill() override {
        enum eText { NAME = 1, CONTENT, HELD_CAPTION, HELD, TITLE };
        constexpr int32_t STONE_ITEM = 1, VIRTUE_ITEM = 6;
        const int32_t described = m_Money.IsStone()                                       ? STONE_ITEM
                                  : m_Money.costType == MenuGacha2Types::eCostType::TOKU  ? VIRTUE_ITEM
                                  : m_Money.costType == MenuGacha2Types::eCostType::MEDAL ? GachaMoney::MEDAL_ITEM
                                                                                          : m_Money.itemId;
        const auto* item = GameParam::GetItemFromDataIdOrNull(described);
        auto& window = Window();
        window.SetText(TITLE, ComMes(common_CWinHdText45));
        window.SetText(NAME, m_Money.Name());
        window.SetText(CONTENT, item ? item->m_Content : "");
        window.SetText(HELD_CAPTION, ComMes(common_GaugeHeldCount));
        window.SetText(HELD, UtilGame::GetNumberMsgComma(m_Money.Held()));
        for (eUiBtnType button : {B::Close, B::Btn00}) window.SetButtonVisible(button, false);
        constexpr const char* TOUCH = "sw_anim_home_menu_touch_btn_c_win_close_click_ef";
        window.SetLayerDisp(TOUCH, true);
        window.SetLayerAnime(TOUCH, "logo_act", "loen_act", true);
        for (const char* picture : {"back", "box", "img_titlebase_bkgrd"}) window.SetRaycastTarget(picture, false);
        (m_CardItem = New<CardItemLayout>())->SetLayout();
        m_CardItem->SetRaycastTarget(false);
        m_CardItem->SetRewardItem(m_Money.Kind(), m_Money.Value());
        m_CardItem->SetPicture();
        window.SetAddLayout("res_card_item", m_CardItem->RootLayout());
    }

private:
    const GachaMoney m_Money;
    Ptr<CardItemLayout> m_CardItem;
};
}  // namespace

Ptr<HomeWindowForm> GachaGageWindowStack::CreateForm() {
    return New<GachaSelectGageForm>(m_When, m_GageRate, m_ImageNo, m_Answered);
}
Ptr<HomeWindowForm> MenuGachaScoutGageAnimDialogStack::CreateForm() {
    return New<GachaScoutGageAnimDialogForm>(m_Gage, m_DialogMes, m_Answered);
}
MenuGachaResourceInfoStack::MenuGachaResourceInfoStack(const GachaMoney& money)
    : m_CostType(money.costType), m_ItemId(money.itemId) {}
Ptr<HomeWindowForm> MenuGachaResourceInfoStack::CreateForm() {
    return New<GachaRsourceInfoForm>(GachaMoney{m_CostType, m_ItemId});
}
