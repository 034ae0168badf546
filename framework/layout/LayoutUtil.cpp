#include "framework/layout/LayoutUtil.h"

#include <algorithm>

#include "engine/base/DateTime.h"
#include "engine/base/Number.h"
#include "framework/layout/Layout.h"
#include "framework/layout/ScrollView.h"
#include "framework/util/MessageManager.h"

std::function<std::string(const std::string&)> LayoutUtil::getTextFromIdDelegate = &LayoutUtil::GetMessageFromMsgData;

std::string LayoutUtil::GetMessageFromMsgData(const std::string& str) {
    auto colon = str.find(':');
    if (colon == std::string::npos) return "???12";
    auto* banks = MessageManager::Instance();
    auto bank = str.substr(0, colon);
    return banks && banks->IsExistBank(bank) ? banks->GetMessage(bank, str.substr(colon + 1)) : "???12";
}

void LayoutUtil::SetupImageViewTex(Layout& layout, const std::string& imageViewName, TexUVList& uvList,
                                   const std::string& uvId) {
    auto* view = As<ImageView>(layout.FindViewById(imageViewName));
    auto* slice = uvList.GetUVData(uvId);
    if (view && slice) view->SetTexture(&uvList, slice);
}

void LayoutUtil::SetupImageViewTex(TexUVListManager& uv_manager, ImageView& img, const std::string& uv_id) {
    Ptr<TexUVList> atlas;
    if (auto* slice = uv_manager.GetTextureData(uv_id, atlas)) img.SetTexture(atlas, slice);
}

ImageView* LayoutUtil::SetupImageViewTex(TexUVListManager& uv_manager, Layout& layout, const std::string& image_view_id,
                                         const std::string& uv_id) {
    auto* view = As<ImageView>(layout.FindViewById(image_view_id));
    if (view) SetupImageViewTex(uv_manager, *view, uv_id);
    return view;
}

ImageButton* LayoutUtil::SetupIndividualImageButtonTex(TexUVListManager& uv_manager, Layout& layout,
                                                       const std::string& button_view_id,
                                                       const std::string& button_uv_id,
                                                       const std::string& push_button_uv_id) {
    auto* button = As<ImageButton>(layout.FindViewById(button_view_id));
    if (!button) return nullptr;
    SetupImageViewTex(uv_manager, *button, button_uv_id);
    Ptr<TexUVList> atlas;
    if (auto* pushed = uv_manager.GetTextureData(push_button_uv_id, atlas)) button->SetPushTexture(atlas, pushed);
    return button;
}
ImageButton* LayoutUtil::SetupImageButtonTex(TexUVListManager& uv_manager, Layout& layout,
                                             const std::string& button_view_id, const std::string& button_uv_id) {
    return SetupIndividualImageButtonTex(uv_manager, layout, button_view_id, button_uv_id,
                                         button_uv_id + ImageButton::PushTexStr);
}
ImageButton* LayoutUtil::SetupSameImageButtonTex(TexUVListManager& uv_manager, Layout& layout,
                                                 const std::string& button_view_id, const std::string& button_uv_id) {
    return SetupIndividualImageButtonTex(uv_manager, layout, button_view_id, button_uv_id, button_uv_id);
}

namespace {
template <class F>
void ForSerial(Layout& layout, const std::string& base_id, int32_t start, int32_t end, F shown) {
    for (int32_t i = start; i <= end; ++i)
        if (auto* view = layout.FindViewById(base_id + ToText(i))) view->SetEnabled(shown(i - start));
}
}  // namespace
void LayoutUtil::SetupSerialNoEnable(Layout& layout, const std::string& base_id, int32_t no, int32_t start,
                                     int32_t end) {
    ForSerial(layout, base_id, start, end, [no](int32_t place) { return place < no; });
}
void LayoutUtil::SetupSerialNoEnableOne(Layout& layout, const std::string& base_id, int32_t no, int32_t start,
                                        int32_t end) {
    ForSerial(layout, base_id, start, end, [no](int32_t place) { return place == no; });
}

void LayoutUtil::SetupImageViewNoTextureUV(ImageView& img, TexUVListManager& uv_manager, const std::string& base_id,
                                           int32_t no) {
    SetupImageViewTex(uv_manager, img, base_id + ToText(no));
}

void LayoutUtil::CheckScrollBarParamEasy(ScrollView& scroll_view) {
    scroll_view.SetContentWidth(std::max(scroll_view.ContentWidth(), scroll_view.Width()));
    scroll_view.SetContentHeight(std::max(scroll_view.ContentHeight(), scroll_view.Height()));
    scroll_view.m_ScrollBarV->m_Value = scroll_view.m_ScrollBarH->m_Value = 0;
}

bool LayoutUtil::AddView(Layout& layout, const std::string& id, Ptr<ViewBase> view) {
    auto* found = layout.FindViewById(id);
    auto* container = found ? found->AsContainer() : nullptr;
    if (container) container->AddView(std::move(view));
    return container != nullptr;
}

void LayoutUtil::SetupDateStringFromUNIXTime(Layout& layout, int64_t unix_time, const std::string& day_id,
                                             const std::string& time_id) {
    auto time = DateTime::FromUnix(unix_time).ToLocal();
    if (auto* day = As<TextView>(layout.FindViewById(day_id))) day->SetText(time.ToText("yyyy/MM/dd"));
    if (auto* clock = As<TextView>(layout.FindViewById(time_id))) clock->SetText(time.ToText("HH:mm"));
}
