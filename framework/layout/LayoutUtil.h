#pragma once
#include "engine/base/Base.h"

class AbsoluteLayout;
class ImageButton;
class ImageView;
class Layout;
class ScrollView;
class TexUVList;
class TexUVListManager;
class ViewBase;

class LayoutUtil {
public:
    // The text of a reference "bank:label"; text views ask it.
    static std::function<std::string(const std::string& id)> getTextFromIdDelegate;
    static std::string GetMessageFromMsgData(const std::string& str);

    static void SetupImageViewTex(Layout& layout, const std::string& imageViewName, TexUVList& uvList,
                                  const std::string& uvId);
    static void SetupImageViewTex(TexUVListManager& uv_manager, ImageView& img, const std::string& uv_id);
    static ImageView* SetupImageViewTex(TexUVListManager& uv_manager, Layout& layout, const std::string& image_view_id,
                                        const std::string& uv_id);
    static ImageButton* SetupImageButtonTex(TexUVListManager& uv_manager, Layout& layout,
                                            const std::string& button_view_id, const std::string& button_uv_id);
    static ImageButton* SetupSameImageButtonTex(TexUVListManager& uv_manager, Layout& layout,
                                                const std::string& button_view_id, const std::string& button_uv_id);
    static ImageButton* SetupIndividualImageButtonTex(TexUVListManager& uv_manager, Layout& layout,
                                                      const std::string& button_view_id,
                                                      const std::string& button_uv_id,
                                                      const std::string& push_button_uv_id);
    // Over the views base_id + start to base_id + end: enables the first `no` of them, or only the one at place `no`.
    static void SetupSerialNoEnable(Layout& layout, const std::string& base_id, int32_t no, int32_t start, int32_t end);
    static void SetupSerialNoEnableOne(Layout& layout, const std::string& base_id, int32_t no, int32_t start,
                                       int32_t end);
    static void SetupImageViewNoTextureUV(ImageView& img, TexUVListManager& uv_manager, const std::string& base_id,
                                          int32_t no);
    static void CheckScrollBarParamEasy(ScrollView& scroll_view);
    static bool AddView(Layout& layout, const std::string& id, Ptr<ViewBase> view);
    static void SetupDateStringFromUNIXTime(Layout& layout, int64_t unix_time, const std::string& day_id,
                                            const std::string& time_id);
};
