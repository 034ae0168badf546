#pragma once
#include "features/shop/ShopLayoutRes.h"
#include "game/BackKey.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeFormBase.h"

// The window over a shop's window in which a month is chosen: wheels that come to rest on a value.
class ShopRollRes : public ShopLayoutRes {
public:
    Ptr<ShopRollRes> Setup(const std::string& path, int32_t wheels);
    bool IsResReady() override;
    std::vector<Ptr<GameUiObject>> m_Wheels;
};

class ShopWheel : public Object {
public:
    static constexpr int32_t EMPTY_ROWS = 2, CELLS = 7, REST_FRAMES = 10;
    static constexpr float REST_SPEED = 80;
    using TextOf = std::function<std::string(int32_t value)>;

    ShopWheel(GameUiObject& part, TextOf textOf);
    bool IsReady() { return !m_List || m_List->ContLoadMain(); }
    void SetCount(int32_t count);
    int32_t Count() const { return m_Count; }
    int32_t Value() const;  // the one in the middle
    void SetValue(int32_t value);
    bool Cont();  // once a frame; true when another value has come to the middle
    void Release();

    // Which row is in the middle, and how far the content moves towards it in a frame after the drag.
    static int32_t ValueAt(float position, float row, int32_t count);
    static float Step(float position, float target, int32_t frame);

private:
    float Row() const;
    float Position() const;
    void SetPosition(float position);
    Ref<UiScrollList> m_List;
    TextOf m_TextOf;
    int32_t m_Count = 0, m_Shown = 0, m_Frame = REST_FRAMES + 1;
    float m_Target = 0;
};

class ShopRollForm : public HomeForm<ShopRollRes> {
public:
    ShopRollForm(std::string inOutLayer, std::vector<ShopWheel::TextOf> texts)
        : m_InOutLayer(std::move(inOutLayer)), m_Texts(std::move(texts)) {}
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    void Open();
    ShopWheel& Wheel(size_t which) { return *m_Wheels[which]; }

    std::function<void()> Ready;   // the wheels want their values
    std::function<void()> Turned;  // another value is in the middle of one of them
    std::function<void()> Decided;

private:
    void Close();
    std::string m_InOutLayer;
    std::vector<ShopWheel::TextOf> m_Texts;
    std::vector<Ptr<ShopWheel>> m_Wheels;
    bool m_WheelsReady = false, m_Open = false;
    BackKey m_BackKey;
};
