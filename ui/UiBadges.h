#pragma once
#include "engine/base/Base.h"

class GameUiObject;
class SceneObject;

// The small animated marks that screens nest in their parts. Each is a layout of its own, which sets itself up and
// takes its place once it is there; whoever made it holds and releases it.
class UiBadgeBase : public Object {
public:
    GameUiObject* UiObject() const { return m_UiObject; }
    void SetRelease();

protected:
    using Place = std::function<void(GameUiObject& part)>;
    ENUM(eSize, ZERO, PARENT);
    static Place Under(SceneObject* parent, eSize size = eSize::ZERO);
    static Place Into(GameUiObject* parent, const std::string& layerName, const std::string& parentLayer = {});
    static Place At(GameUiObject* parent, const std::string& exId, const std::string& parentExId);

    ~UiBadgeBase() override;
    // `layer` becomes the part's way in and out.
    void Make(const char* path, const char* layer, Place place);
    bool IsSetUp() const;
    void Loop();  // that layer, from s_00 to e_00
    void Paint(const std::string& sheet, const std::string& slice);
    virtual void InitLayout() { Loop(); }  // once, when the layout is there

    Ptr<GameUiObject> m_UiObject;
};

// What a campaign grants. Several types take turns, each for one play of the animation.
class UiBoostDtlLayout : public UiBadgeBase {
public:
    static constexpr const char* LAYOUT_PATH = "Layout/c_parts/sub_c_parts_boost_dtl_layout_root";
    ENUM(eBoostType, NONE, REWARD_RATE_UP, REWARD_NUM_UP, GET_MONEY_UP, RETURN_DISPATCH_SALE, GET_MEDAL_UP,
         NEED_COST_DOWN, KIZUNA_POINT_UP, EXP_BOOST, ALL_OPEN, STRANGE_SALE);

    static Ptr<UiBoostDtlLayout> Create(SceneObject* parent);
    static Ptr<UiBoostDtlLayout> Create(GameUiObject* parent, const std::string& layerName);
    void AddBoostType(eBoostType inType);
    void ClearBoostList();
    void StartBoostAnime();
    void StopBoostAnime();
    void SetActive(bool active);

private:
    static Ptr<UiBoostDtlLayout> CreateAt(Place place);
    void InitLayout() override;
    void Update();

    std::vector<eBoostType> m_BoostTypeList;
    int32_t m_NowBoostAnimeIndex = 0;
    bool m_StopAnimeFlg = true;
};

class UiBoostSLayout : public UiBadgeBase {
public:
    static constexpr const char* LAYOUT_PATH = "Layout/c_parts/sub_c_parts_boost_s_layout_root";
    ENUM(eBoostSType, BOUNE = 1, GUILD_BOUNE, EVENT);

    static Ptr<UiBoostSLayout> Create(SceneObject* parent);
    static Ptr<UiBoostSLayout> Create(GameUiObject* parent, const std::string& layerName,
                                      const std::string& parentLayer);
    static Ptr<UiBoostSLayout> Create(const std::string& exId, GameUiObject* parent, const std::string& parentExId);
    void SetType(eBoostSType type);
    void SetActive(bool active);

private:
    static Ptr<UiBoostSLayout> CreateAt(Place place);
    void InitLayout() override;
    eBoostSType m_Type = eBoostSType::BOUNE;
};

class UiEventBoostLayout : public UiBadgeBase {
public:
    static constexpr const char *LAYOUT_PATH = "Layout/c_parts/sub_c_parts_boost_event_layout_root",
                                *LAYOUT_L_PATH = "Layout/c_parts/sub_c_parts_boost_event_l_layout_root";
    ENUM(eKind, NORMAL, LARGE);

    static Ptr<UiEventBoostLayout> Create(SceneObject* parent);
    static Ptr<UiEventBoostLayout> Create(GameUiObject* parent, const std::string& exid, const std::string& parentExId,
                                          eKind kind);
    static Ptr<UiEventBoostLayout> Create();  // for the caller to place

private:
    static Ptr<UiEventBoostLayout> CreateAt(Place place, eKind kind = eKind::NORMAL);
};

class UiEventBoostLLayout : public UiBadgeBase {
public:
    static constexpr const char* LAYOUT_PATH = UiEventBoostLayout::LAYOUT_L_PATH;
    static Ptr<UiEventBoostLLayout> Create(SceneObject* parent);
    static Ptr<UiEventBoostLLayout> Create(GameUiObject* parent, const std::string& exid);
    static Ptr<UiEventBoostLLayout> Create();

private:
    static Ptr<UiEventBoostLLayout> CreateAt(Place place);
};

class UiNew02Layout : public UiBadgeBase {
public:
    static constexpr const char* LAYOUT_PATH_NEW = "Layout/c_parts/sub_c_parts_new_02_layout_root";
    static Ptr<UiNew02Layout> Create(SceneObject* parent);
    static Ptr<UiNew02Layout> Create(GameUiObject* parent, const std::string& layerName);
    static Ptr<UiNew02Layout> Create();

private:
    static Ptr<UiNew02Layout> CreateAt(Place place);
};

// A count of what waits for the player, or an exclamation mark.
class UiNoticeLayout : public UiBadgeBase {
public:
    static constexpr const char *LAYOUT_PATH_NEW = "Layout/c_parts/sub_c_parts_notice_layout_root",
                                *LAYOUT_PATH_ICON = "Layout/c_parts/sub_c_parts_notice_icon_layout_root";
    static constexpr int32_t TEXT_BASE_SIZE = 24, TEXT_S_SIZE = 18;
    ENUM(eUseType, EXCLAMATION, NUMBER);

    static Ptr<UiNoticeLayout> Create(SceneObject* parent, eUseType use_type);
    static Ptr<UiNoticeLayout> Create(GameUiObject* parent, const std::string& layerName, eUseType use_type,
                                      const std::string& parentName = {});
    static Ptr<UiNoticeLayout> Create(const std::string& exId, GameUiObject* parent, eUseType use_type);  // fades along
    void SetValue(int32_t num);  // below 1: hidden
    void SetMark(bool active);
    void ChangeColor(bool is_another);
    void SetAddLayout(GameUiObject* parent, const std::string& layerName, const std::string& parentName = {});
    bool IsActive() const;

private:
    static Ptr<UiNoticeLayout> CreateAt(Place place, eUseType use_type);
    void InitLayout() override;
    eUseType m_UseType = eUseType::EXCLAMATION;
    int32_t m_Num = 0;
    bool m_Another = false;
};
