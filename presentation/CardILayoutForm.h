#pragma once
#include <array>

#include "features/gacha/MenuGacha2Types.h"
#include "framework/screen/FormBase.h"
#include "framework/screen/ResBase.h"
#include "presentation/CardILayoutBase.h"

struct BoostSRes;

// The elements of a screen's cards, made ahead. Each card waits for its own.
class CardILayoutRes : public ResBase {
public:
    ENUM(MODE, LOAD, WAIT, END);
    CardILayoutRes() { JobAdd(&CardILayoutRes::ResExec); }
    CardILayoutRes* Setup(const std::string& path, int32_t setObjectNum);
    bool IsReady() override { return m_mode == MODE::END; }
    void Destroy() override;
    const std::vector<Ptr<GameUiObject>>& UiObject() const { return m_UiObject; }
    const std::vector<Ptr<::BoostSRes>>& BoostSRes() const { return m_BoostSRes; }

private:
    void ResExec();
    MODE m_mode = MODE::LOAD;
    std::vector<Ptr<GameUiObject>> m_UiObject;
    std::vector<Ptr<::BoostSRes>> m_BoostSRes;
};

// The small card of a character as a form: draws itself as soon as its element is there, and takes levels, stats and
// power from the screen. Only a long press does something by itself.
class CardILayoutForm : public FormBase, public CardILayoutBase {
public:
    ENUM(MODE, INIT, IDLE, END);
    using eCardSelectKind = MenuGacha2Types::eCardSelectKind;

    CardILayoutForm() { JobAdd(&CardILayoutForm::JobExec); }
    CardILayoutForm* SetLayout(Ptr<GameUiObject> obj) { return Bind(std::move(obj), {}); }
    CardILayoutForm* SetLayout(CardILayoutRes* res, int32_t index);
    void SetActive(bool active) override;
    void Destroy() override;

    void SetUnitDbid(int64_t id, eDispLeaderType type = eDispLeaderType::NONE);
    void SetUnitId(int32_t id, eDispLeaderType type = eDispLeaderType::NONE);
    int64_t GetUnitDbId() const { return m_UnitDbid; }
    int64_t GetUnitId() const { return m_UnitId; }

    // What the screen knows better; taken at the next drawing.
    void SetLv(int32_t lv, int32_t maxLv) { m_Level = lv, m_MaxLevel = maxLv; }
    void SetStatus(int32_t hp, int32_t atk, int32_t def, int32_t spd) {
        m_StatusHp = hp, m_StatusAtk = atk, m_StatusDef = def, m_StatusSpd = spd;
    }
    void ResetStatus() { SetStatus(-1, -1, -1, -1); }
    void SetTotalPower(int32_t power) { m_TotalPower = power; }
    void SetEquip(int32_t index, int32_t id, int32_t level);
    void SetLearnSkillCharaId(int32_t charaId, bool enable) { m_LearnSkillCharaId = charaId, m_UseLearnSkill = enable; }
    void SetPickUp(int32_t kind) { m_SelectStatus = kind; }
    void SetLockImageView(bool shown) { m_LockFlg = shown; }

    void SetPicture();
    void SetInfo(eDispStatusType type);
    void SetDispType(eDispStatusType type);
    void NoSetUnit();
    void SetAwake(int32_t awake);
    void SetExSkillIcon(bool shown);
    void SetBossSkillIcon(bool shown);
    void SetLvTextureRender(bool flg) { ShowLevel(flg, eDispStatusType::LEVEL); }
    void SetLvTextureRenderTowerBoost(bool flg) { ShowLevel(flg, eDispStatusType::LEVEL_TOWER_BOOST); }
    void SetActiveFlg(bool shown);
    void SetColor(float r, float g, float b, float a);
    void SetBoostEnableFlg(bool flg, bool renderChangeFlg);
    void SetGauge(int32_t rate) {
        if (m_GageLayout) m_GageLayout->SetGauge(rate);
    }
    void OpenUnitStatus();
    void CallBackBtnPressDecideUpdate(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args);

    MODE m_Mode = MODE::INIT;
    Ptr<GameUiObject> m_BoostSObj;
    int32_t m_Level = 0, m_MaxLevel = -1, m_TotalPower = -1, m_LearnSkillCharaId = -1;
    int32_t m_StatusHp = -1, m_StatusAtk = -1, m_StatusDef = -1, m_StatusSpd = -1;
    int32_t m_SelectStatus = eCardSelectKind::SCOUT;
    std::array<int32_t, 3> m_EquipId{-1, -1, -1}, m_EquipLevel{1, 1, 1};
    bool m_LockFlg = false, m_UseLearnSkill = false, m_BoostEnable = true;

private:
    CardILayoutForm* Bind(Ptr<GameUiObject> obj, Ptr<GameUiObject> boost);
    void JobExec();
    void InitLayout();
    void ShowLevel(bool flg, eDispStatusType type);
    OwnerChara* Owner() const;
    bool m_GageSeen = false;
};
