#pragma once
#include "ui/home/PartsRes.h"

class CardItemLayout;
class EventUiSpine;
class UiDLTexture;
struct UserQuestOpList;

// The layouts of an event's screen: its own parts as rows of a table, the event's picture behind them with what drifts
// over it, its characters, who are loaded and put into their places, and the icons of its items.
class EventLayoutResBase : public PartsRes {
public:
    ~EventLayoutResBase() override;
    void Setup(const UserQuestOpList& event);                     // before the layouts are made
    void SetupSpine(int32_t mCharaId, const std::string& place);  // none for a character that does not exist
    void ContLoad() override;
    void ContInit() override;
    bool IsResReady() override;
    void Destroy() override;
    void SetDispActive(bool active) const;  // all of it but the picture behind
    CardItemLayout& Icon(size_t index) const { return *m_Icons[index]; }

    // A picture from the server into an image of a part; one that cannot be had leaves the part's own.
    void ShowPicture(size_t part, const std::string& file, const std::string& view, const std::string& parent = {});
    // The same on the face of a button, and on its light.
    void ShowOnButton(size_t part, const std::string& file, const std::string& button);

protected:
    explicit EventLayoutResBase(std::span<const PartRow> rows, size_t icons = 0);

private:
    std::string m_Picture, m_Effect;
    Ptr<GameUiObject> m_UiBgObj;
    Ptr<UiDLTexture> m_bgTexture;
    std::vector<Ptr<EventUiSpine>> m_Spines;
    const size_t m_IconNum;
    std::vector<Ptr<CardItemLayout>> m_Icons;
};
