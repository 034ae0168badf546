#pragma once
#include "framework/screen/MenuStackBase.h"
#include "framework/util/OfPlayer.h"
#include "net/CommandCom.h"
#include "net/commands/Corps.h"

// What the server says of the player's guild battle decks, besides them.
struct MenuGvGOrgTypes {
    static inline OfPlayer<bool> m_gvgCombatLock = false;  // his guild fights: nothing may be changed
    static inline OfPlayer<int32_t> m_gvgOrderNum = 0;     // orders that it may give
};

// Fetches the decks.
class MenuGvGOrgCom : public CommandCom<NetCorpsGetGvgCorps> {
public:
    using DecodeData = NetCorpsGetGvgCorps::DecodeData;
    static void Apply(const DecodeData& reply);

protected:
    void OnSucceeded() override {
        Apply(m_DecodeData);
        CommandCom::OnSucceeded();
    }
};

// Saves all of them over the screen that has changed one. After a refusal they are as the server has them, and
// `onError` gets the reason.
class MenuGvGOrgCorpsEditGvGCoprsStack : public MenuStackBase {
public:
    MenuGvGOrgCorpsEditGvGCoprsStack(std::function<void()> onEnd, std::function<void(const std::string&)> onError)
        : m_OnEnd(std::move(onEnd)), m_OnError(std::move(onError)) {}
    void ComInsert() override;
    void MenuStackInit() override;

private:
    std::function<void()> m_OnEnd;
    std::function<void(const std::string&)> m_OnError;
    std::optional<std::string> m_ErrorMessage;
};
