#pragma once
#include "features/status/MenuUseItemStack.h"
#include "ui/home/MenuHomeBase.h"

class MenuBaseUseItemForm;
class MenuBaseUseItemRes;

// The use-item window's menu: sends the requests of each use type and tells what they did.
class MenuBaseUseItem : public MenuHomeBase, public MenuUseItemStackTypes {
public:
    void ResInsert() override;
    void FormInsert() override;
    void Close();

    Ref<MenuUseItemStack> m_Stack;  // which has what the opener gave

private:
    using Task = std::function<void()>;
    void Finish(const Task& task);
    // Requests that carry a kind, an item and its number, or are paid with stones. The message tells how much came
    // back.
    template <class Com, class Apply>
    void Bind(int32_t message, int32_t stoneCount, Apply apply);

    Ptr<MenuBaseUseItemRes> m_Res;
    Ptr<MenuBaseUseItemForm> m_Form;
};
