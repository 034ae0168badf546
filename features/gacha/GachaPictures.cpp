#include "features/gacha/GachaPictures.h"

#include "engine/base/Late.h"
#include "engine/render/Texture.h"
#include "game/GameUpdate.h"
#include "ui/ComInput.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
constexpr const char *SHOWN = "img_m_gacha_banner_dummy", *FADING = "img_m_gacha_banner_dummy_a",
                     *FADING_LAYER = "sw_anim_m_gacha_banner_img_m_gacha_banner_dummy_a";
}

void GachaPictures::Load(const std::string& name) {
    if (!IsName(name) || !m_Pictures.try_emplace(name).second) return;
    ComImageLoad::SetRequest(name, Late(this, [this, name](const TexturePtr& picture) { m_Pictures[name] = picture; }));
}
TexturePtr GachaPictures::Get(const std::string& name) const {
    auto found = m_Pictures.find(name);
    return found == m_Pictures.end() ? nullptr : found->second;
}

void GachaBanner::Setup(GameUiObject* ui, GachaPictures* pictures) {
    m_Ui = ui, m_Pictures = pictures;
    if (auto* area = ui->GetButton(eUiBtnType::Btn04)) {
        area->SetOnClickSeReq(-1);
        area->SetDragKeepFlag(true);
    }
}
void GachaBanner::SetPicture(const char* view, size_t which) {
    if (which >= m_Names.size()) return;
    const auto picture = m_Pictures->Get(m_Names[which]);
    m_IsLate = !picture;
    m_Ui->SetTextureChange("layer", picture ? picture : Texture::Error(), view);
}
void GachaBanner::Show(std::vector<std::string> names) {
    std::erase_if(names, [](auto& name) { return !GachaPictures::IsName(name); });
    m_Names = std::move(names);
    m_Now = 0, m_WaitCount = 0, m_Changing = false;
    SetPicture(SHOWN, 0);
    m_Ui->SetSibilingLayerAnime(FADING_LAYER, "s_00", "s_00", false);
}
int32_t GachaBanner::Cont() {
    if (!m_Ui) return 0;
    if (m_IsLate) SetPicture(m_Changing ? FADING : SHOWN, m_Now);
    if (m_Sliding) {
        auto& input = *ComInput::Instance();
        int32_t from = 0, to = 0, y = 0;
        if (input.ChkTouchNow()) return 0;
        m_Sliding = false;
        input.GetTouchStartPos(from, y), input.GetTouchPos(to, y);
        if (std::abs(to - from) > SLIDE_LENGTH) return to < from ? 1 : -1;
    }
    if (m_Changing) {
        if (m_Ui->ChkLayerAnimePlayingSibling(FADING_LAYER)) return 0;
        SetPicture(SHOWN, m_Now);
        m_Ui->SetSibilingLayerAnime(FADING_LAYER, "s_00", "s_00", false);
        m_Changing = false;
    }
    if (m_Names.size() < 2 || (m_WaitCount += GameUpdate::GetFrameSec()) < WAIT_BANNER_TIME) return 0;
    m_WaitCount = 0;
    m_Now = (m_Now + 1) % m_Names.size();
    SetPicture(FADING, m_Now);
    m_Ui->SetSibilingLayerAnime(FADING_LAYER, "s_00", "e_00", false);
    m_Changing = true;
    return 0;
}
