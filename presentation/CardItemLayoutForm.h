#pragma once
#include "engine/base/Math.h"
#include "framework/screen/FormBase.h"
#include "presentation/CardItemFace.h"

class BoostSForm;
class OwnerItem;

// The same card as a form. The screen gives it its element, and drives the ring itself.
class CardItemLayoutForm : public FormBase, public CardItemFace {
public:
    ENUM(MODE, INIT, IDLE);
    CardItemLayoutForm() { JobAdd(&CardItemLayoutForm::JobExec); }
    CardItemLayoutForm* SetLayout(Ptr<GameUiObject> obj, Ptr<BoostSForm> boostS = {}, Ptr<GameUiObject> gageObj = {});
    void Destroy() override;

    void SetGauge(int32_t rate) {
        if (m_GageLayout) m_GageLayout->SetGauge(rate);
    }
    void SetTouchStatusOpen(bool flg) { m_TouchStatusOpen = flg; }  // taken when the element is there
    void SetBoostAnim(bool startFlg);

    // What it shows: the owned item, else the item, else the owned piece of equipment, else the master one.
    void SetItemDbid(int32_t id);
    void SetOwnerChara(OwnerItem* ownerItem) { m_OwnerItem = ownerItem; }
    void SetItemId(int32_t id);
    void SetEquipDbId(int64_t id);
    void SetEquipId(int32_t id);
    void SetRewardItem(int32_t kind, int32_t id);  // eRewardKind
    void SetEquipTextureId(int32_t texId);
    void SetRenderFlgRarePicture(bool flg) { ShowFrame(flg); }
    void SetActiveFlg(bool flg);
    void SetColor(const Color& color);

    Ptr<BoostSForm> m_BoostSForm;
    MODE m_Mode = MODE::INIT;
    OwnerItem* m_OwnerItem = nullptr;
    int64_t m_EquipDbId = -1;
    int32_t m_ItemDbid = -1, m_ItemId = -1, m_EquipId = -1;
    bool m_TouchStatusOpen = false;

private:
    void JobExec();
    void InitLayout();
    void SetPicture();
    bool m_GageSeen = false;
};
