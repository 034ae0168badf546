/*
 * Shows a figure read from loose files in one of several fixed situations and lets its place,
 * size, turn and speed be adjusted and saved beside it. Update follows m_mode: it loads the
 * figure, sets up cameras and pictures for the situation, then places the figure from its
 * settings. The settings are kept as text in m_setting, so the text fields edit them directly and
 * Place turns them into numbers. LateUpdate draws the controls for the mode and moves a simulated
 * hit through its phases. That hit borrows the same figure, so its motion and skin are remembered
 * at the start and put back at the end.
 */
#include "devtools/authoring/SpineSettingControl.h"

#include <cmath>

#include "assets/GameSound.h"
#include "data/UtilSave.h"
#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/device/DeveloperKey.h"
#include "engine/device/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/sys/DebugGui.h"
#include "framework/sys/SystemConst.h"
#include "ui/InputManager.h"

namespace {
using Layer = SystemConst::Layer;
using Mode = SpineSettingControl::eMODE;
// The first key holds how many paths are remembered; the paths lie under the second one with their
// index added, as in "SpineDataPath0".
constexpr char COUNT_KEY[] = "SpinePathIndex", PATH_KEY[] = "SpineDataPath";
// HIT and STOP are times in seconds: one swing of a hit and the standstill before it.
constexpr float PI = 3.14159265f, HIT = 1.0f / 3, STOP = 1.0f / 6;

// "people/1300001" gives "1300001". Without a slash rfind returns npos, and adding 1 wraps round
// to 0, so the whole text is kept.
std::string FileNameOf(const std::string& stem) { return stem.substr(stem.rfind('/') + 1); }
// Null stands both for a file that cannot be read and for one that yields no picture.
TexturePtr ReadPicture(const std::string& file, const std::string& name) {
    auto bytes = ReadFile(file);
    if (!bytes) return nullptr;
    ImageData image = DecodeImage(*bytes, file);
    return image.IsEmpty() ? nullptr : std::make_shared<Texture>(std::move(image), name);
}
template <class T>
T* Part(const char* name) {
    auto* object = ScenePlayer::Find(name);
    return object ? object->Get<T>() : nullptr;
}
void Show(const char* name, const TexturePtr& texture) {
    auto* image = Part<RawImageEx>(name);
    if (!image) return;
    image->SetTexture(texture);
    // Without a texture the image is switched off, so no picture of the previous situation stays
    // behind.
    image->SetEnabled(texture != nullptr);
}
// Both are read before anything changes.
bool Numbers(std::initializer_list<std::pair<const std::string*, float*>> texts) {
    // Stops at the first text that is no number. Values before it may be filled in already, so
    // callers may use them only when the result is true.
    for (auto& [text, value] : texts)
        if (!GUIUtil::FloatText(*text, *value)) return false;
    return true;
}
Rect At(float x, float y, float width, float height) { return GUIUtil::PercentageRect(x, y, width, height); }
bool Press(float x, float y, float width, const std::string& text) {
    return ImmediateGui::Button(At(x, y, width, 4), text);
}
void Say(float x, float y, float width, const std::string& text) { ImmediateGui::Label(At(x, y, width, 4), text); }
// A column of names; the one that was pressed, or -1.
int32_t PickFrom(float x, float y, float height, Vec2& scroll, const std::vector<std::string>& names) {
    int32_t picked = -1;
    const auto count = static_cast<int32_t>(names.size());
    // The content is 4 high for each name, so ten names need 40 and scroll in a view of 32. The
    // rows below are placed within this content, not on the screen.
    scroll = WyxImGUI::BeginScrollView(At(x, y, 13, height), scroll, At(0, 0, 12, 4 * static_cast<float>(count)), 1, 1);
    for (int32_t i = 0; i < count; ++i)
        if (Press(0, 4 * static_cast<float>(i), 12, names[i])) picked = i;
    WyxImGUI::EndScrollView();
    return picked;
}
}  // namespace

TexturePtr SpineBgSetting::GetBgTexture(const std::string& bg_name) const {
    // Entries without a texture are passed over, and the first with the name wins. Null is a valid
    // answer, for which Show hides the image.
    for (auto& data : bg_data_list)
        if (data.texture && data.texture->m_Name == bg_name) return data.texture;
    return nullptr;
}

// clang-format off
const SpineSettingControl::situation_data SpineSettingControl::SITUATIONS[SITUATION_NUM] = {
    {"base_face", "bg02", "ui02", Layer::UI, Layer::Default, {0, 0, -10}, true, {0, 0, 0}, 1, -1, {}, {}, false, 1, true},
    {"base_foot", "bg01", "ui01", Layer::UI, Layer::Default, {0, 0, -10}, true, {0, 0, 0}, 1, -1, {}, {}, false, 1, true},
    {"base_card", "card_picture", "nuki", Layer::UserSprite, Layer::UserSpine, {0, 0, -10}, true, {0, 0, 0}, 1, 0, {}, {}, true, 1, false},
    {"base_frame", "bg02", "ui02", Layer::UI, Layer::Default, {0, 0, -10}, true, {0, 0, 0}, 1, -1, {}, {}, false, 1, true},
    {"battle_enemy", "battle_bg", "battle_top", Layer::UI, Layer::Default, {0, 1, -10}, false, {0, -10.3f, -2}, 0.39f, -1, {}, {}, false, 1, false},
    {"battle_skill", "battle_bg_skill", "battle_top_skill", Layer::UI, Layer::Default, {0, 0, -5}, false, {0, 2, 2.5f}, 1, -1, {}, {}, false, 1, false},
    {"battle_qte", "battle_bg_cutin", "battle_top_cutin", Layer::UI, Layer::Default, {0, 1, -10}, false, {0, -11, -3.3f}, 0.4f, -1, {}, {}, false, 1, false},
    {"talk", "talk_bg", "talk_top", Layer::UI, Layer::Default, {0, 0, -5}, false, {0, 0, 0}, 1, -1, {}, {}, false, 1, false},
    {"card", "card_picture", "nuki", Layer::UserSprite, Layer::UserSpine, {0, 0, 0}, false, {0, -14.5f, 50}, 0.5f, 0, {}, {}, true, 0.75f, false},
    {"home", "home_bg", "home_top", Layer::UI, Layer::Default, {0, 0, 0}, false, {0, 0, 10}, 1, -1, {}, {}, false, 1, false},
    {"hensei", "hensei", "hensei", Layer::UI, Layer::UserSpine, {0, 0, 0}, true, {0, 0, 25}, 1, 0, {132, 196, 226, 271}, {0, 0, 1, 1}, true, 226.0f / 271, false},
    {"battle_card", "battle_card", "battle_card", Layer::UI, Layer::UserSpine, {0, 0, 0}, false, {0, 0, 2.5f}, 1, 2, {590, 580, 256, 256}, {0, 0, 1, 1}, true, 1, false},
    {"soul_board", "soul_board_bg", "soul_board_top", Layer::UI, Layer::Default, {0, 0, 0.4f}, true, {0, 0, 25}, 1, 1, {}, {}, false, 1, false},
    {"dispatch", "haken_bg", "haken_top", Layer::UI, Layer::Default, {0, 0, 0}, false, {0, 0, 23}, 1, -1, {}, {}, false, 1, false},
    {"menu_right", "soul_board_bg", "soul_board_top", Layer::UI, Layer::Default, {0, 0, 0.4f}, false, {0, 0, 25}, 1, -1, {}, {}, false, 1, false},
};
// clang-format on

SpineSettingControl::SpineSetting SpineSettingControl::Defaults(const situation_data& situation) {
    // Turn 0 and speed 1 hold for all situations. The depth is not among these texts;
    // SetupSituation keeps it in pos_z.
    return {situation.name,
            ToText(situation.spine_pos.x),
            ToText(situation.spine_pos.y),
            ToText(situation.spine_scl),
            "0",
            "1"};
}

// --- What others ask

void SpineSettingControl::UpdateSpine(const std::string& spine_path, const std::string& spine_skin,
                                      const std::string& spine_anim) {
    // Only sets the request down; the next Update does the loading. The skin and motion names are
    // applied at the end of SetupSituation, and empty ones leave the choice made by LoadSpine.
    m_filepath = spine_path;
    situation_index = 0;
    errorText.clear();
    skin_name = spine_skin, anim_name = spine_anim;
    m_mode = Mode::SPINE_LOAD;
}
SkelPose* SpineSettingControl::GetSpineSkeleton() const { return Player() ? Player()->Pose() : nullptr; }
SkelBone* SpineSettingControl::GetSpineBone(const std::string& bone_name) const {
    // No figure means no pose, so the lookups by name answer null before anything has been loaded.
    auto* pose = GetSpineSkeleton();
    return pose ? pose->FindBone(bone_name) : nullptr;
}
SkelSlot* SpineSettingControl::GetSpineSlot(const std::string& slot_name) const {
    auto* pose = GetSpineSkeleton();
    return pose ? pose->FindSlot(slot_name) : nullptr;
}
float SpineSettingControl::GetSpineMotionPlayTime() const {
    auto* now = Player() ? Player()->Now() : nullptr;
    return now ? now->ClipTime() : 0;
}
float SpineSettingControl::GetSpineMotionTime() const {
    auto* now = Player() ? Player()->Now() : nullptr;
    return now ? now->clip->length : 0;
}
float SpineSettingControl::SetSpineMotionPlayTime(float mot_time) {
    // Without a current motion this does nothing. The result is 0 in either case;
    // GetSpineMotionPlayTime tells where the motion stands.
    if (auto* now = Player() ? Player()->Now() : nullptr) now->time = mot_time;
    return 0;
}

// --- Its steps

void SpineSettingControl::Awake() { Owner()->SetName(NAME); }

void SpineSettingControl::Start() {
    m_path_index = UtilSave::GetInt(COUNT_KEY);
    // A sample lies beside the game's own files.
    m_filepath = JoinPath(Folders().shipped, "people/1300001");
    // Begins with the path stored last: with three remembered, the key is "SpineDataPath2". The
    // sample stays if there is none.
    if (const std::string key = PATH_KEY + ToText(m_path_index - 1); m_path_index > 0 && UtilSave::HasKey(key))
        m_filepath = UtilSave::GetString(key);
    // Each situation gets an entry now, because LoadSpine takes over only rows whose name it finds
    // here.
    for (auto& situation : SITUATIONS) m_setting[situation.name] = Defaults(situation);
    StartEffects();
}

void SpineSettingControl::Update() {
    if (m_mode == Mode::SPINE_LOAD) {
        // On failure errorText says which file it was, and the file selection shows it.
        if (!LoadSpine()) {
            m_mode = Mode::FILESELECT;
            return;
        }
        m_mode = Mode::SPINE_SETUP;
    }
    // These steps are not alternatives: a figure that was just loaded is also set up and placed in
    // the same pass.
    if (m_mode == Mode::SPINE_SETUP) {
        SetupSituation();
        m_mode = Mode::SPINE_SETTING;
    }
    // The standstill of a hit needs Place for its shaking, and the phase after it needs Place to
    // bring the figure back to its unshaken spot.
    if (m_mode == Mode::SPINE_SETTING || m_mode == Mode::SPINE_DAMAGE_STOP || m_mode == Mode::SPINE_DAMAGE ||
        m_mode == Mode::SPINE_DAMAGE_BACK)
        Place();
    if (m_mode == Mode::SPINE_SETTING) {
        Drag();
        UpdateEffects();
    }
    UpdateMarkers();
}

bool SpineSettingControl::LoadSpine() {
    reset_effect();
    // Up to the point where the old figure is destroyed, a failure leaves that figure as it was;
    // its effects have been reset by then.
    const auto fail = [&](const char* ending) {
        errorText = "File Read Error : " + m_filepath + ending;
        return false;
    };
    TexturePtr texture = ReadPicture(m_filepath + ".png", FileNameOf(m_filepath));
    if (!texture) return fail(".png");
    auto json = ReadTextFile(m_filepath + ".json");
    if (!json) return fail(".json");
    SkelDataPtr data = SkelData::Read(*json, texture, FileNameOf(m_filepath));
    if (!data) return fail(".json");

    // The picture and the skeleton have both been read, so the old figure can be given up.
    if (m_SpineObject) m_SpineObject->Destroy();
    m_SpineObject = SceneObject::Create("SpineObject", Owner());
    auto* player = m_SpineObject->Add<SkelPlayer>([&](SkelPlayer& made) {
        made.m_Data = data;
        made.m_StartSkin.clear(), made.m_StartClip.clear();
    });
    m_SpineObject->Add<SkelRenderer>()->m_SortingOrder = 0;
    player->Advance(0);
    // The first skin is worn below every other one.
    if (!data->m_Skins.empty()) SetSkin(data->m_Skins[std::min<size_t>(1, data->m_Skins.size() - 1)].name);
    if (!data->m_Clips.empty()) player->Play(data->m_Clips[0].name, true);
    const Ref<SpineSettingControl> self(this);
    // The bend of a hit is added whenever the player reports a new pose. The Ref is tested because
    // the player holds these callbacks and this component may be gone.
    player->m_Posed.Add([self] {
        if (self) self->Pose();
    });
    player->m_Finished.Add([self](const SkelPlaying&) {
        if (self) self->MotionEnded();
    });
    m_Unread.clear();
    // A setting file that cannot be read does not fail the load: the figure appears with the
    // settings at hand, and the file's name is kept so that Write leaves it alone.
    const auto read = [this](const char* ending, const CsvInsertLine& func) {
        const std::string file = m_filepath + ending;
        if (load_csv(file, func)) return;
        m_Unread.push_back(file);
        errorText = "File Read Error : " + file;
    };
    read(".csv", [this](const std::vector<std::string>& fields) {
        // find is used rather than the index operator, so a row with an unknown name is skipped
        // and adds no entry.
        const auto setting = m_setting.find(fields[0]);
        if (setting == m_setting.end()) return;
        SpineSetting& s = setting->second;
        size_t next = 1;
        // The fields follow in the order in which SaveSetting writes them. A short row such as
        // "talk,1,2" sets the two offsets and leaves the rest unchanged.
        for (std::string* value : {&s.offsetx, &s.offsety, &s.scale, &s.rotate, &s.timescl})
            if (next < fields.size()) *value = fields[next++];
    });
    read("_eff.csv", [this](auto& fields) { InsertEffect(fields); });
    if (auto* sound = GameSound::Instance(); sound && spine_sound_setting)
        sound->SetSpineSoundSetting(spine_sound_setting);
    return true;
}

void SpineSettingControl::SetupSituation() {
    situation_index_exec = CardTool ? situation_index_card : situation_index;
    const situation_data& s = Situation();
    Show("Image_BG", spine_bg_setting.GetBgTexture(s.png_bg));
    Show("Image_TOP", spine_bg_setting.GetBgTexture(s.png_top));
    TexturePtr card;
    // A picture with "_bg.png" beside the figure takes precedence over the sample card.
    if (FileExists(m_filepath + "_bg.png")) card = ReadPicture(m_filepath + "_bg.png", FileNameOf(m_filepath));
    Show("Image_CardBG", card ? card : spine_bg_setting.GetBgTexture("card_bg_sample"));
    // The depth belongs to the situation and has no text field; Place uses it from here.
    pos_z = s.spine_pos.z;
    if (auto* canvas = ScenePlayer::Find("CanvasUI")) canvas->SetLayerBelow(s.layer);
    m_SpineObject->SetLayerBelow(s.draw_layer);
    SetupEffects(s.draw_layer);

    if (auto* camera = Part<Camera>("Main Camera")) {
        camera->Owner()->SetLocalPosition(s.cam_pos);
        camera->m_Orthographic = s.main_cam_ortho;
    }
    if (auto* camera = Part<Camera>("SpineCamera")) {
        camera->Owner()->SetLocalPosition(s.cam_pos);
        camera->m_Aspect = s.render_texture < 0 ? 0 : s.aspect;  // the screen has its own
        camera->m_Orthographic = s.orthographic;
        // A negative index means that the figure is drawn straight to the screen. There is then no
        // target, Image_RT is hidden, and only the depth is cleared, so the picture already drawn
        // remains behind the figure.
        camera->m_Target = s.render_texture < 0 ? nullptr : m_RenderTexture[s.render_texture];
        camera->m_Clear = camera->m_Target ? eCameraClear::COLOR : eCameraClear::DEPTH;
        Show("Image_RT", camera->m_Target);
    }
    // A texture without a place of its own is shown in the middle.
    constexpr Rect MIDDLE{367, 75, 600, 600}, WHOLE{0, 0, 1, 1};
    const bool placed = s.rt_pos.width > 0;
    for (const char* name : {"Image_RT", "Image_CardBG"})
        if (auto* image = Part<RawImageEx>(name)) {
            Rect place = placed ? s.rt_pos : MIDDLE;
            // The width is changed first, as the shift that centres it depends on it. An aspect of
            // 0.75 gives 600 * 0.75 = 450 and x = 367 + 150 / 2 = 442.
            if (!placed) place.width *= s.aspect, place.x += (MIDDLE.width - place.width) / 2;
            // The table measures down from the top, the canvas upwards, so the lower edge is
            // turned negative: y = 196 with height 271 becomes -467.
            image->Owner()->GetRect()->SetAnchoredPosition({place.x, -place.y - place.height});
            image->Owner()->GetRect()->SetSizeDelta(place.Size());
        }
    if (auto* image = Part<RawImageEx>("Image_RT")) image->SetUvRect(placed ? s.rt_uv : WHOLE);
    // Has to follow Show, which switches the image on by its texture alone; here the situation
    // decides.
    if (auto* image = Part<RawImageEx>("Image_CardBG")) image->SetEnabled(s.rt_bg);

    RememberPath();
    // The chosen skin and motion are applied again, so they carry over from one situation to the
    // next.
    if (!skin_name.empty()) SetSkin(skin_name);
    if (!anim_name.empty()) PlayMotion(anim_name);
}

void SpineSettingControl::RememberPath() {
    const int32_t count = UtilSave::GetInt(COUNT_KEY);
    // A path that is stored already only moves m_path_index to its place, so loading it again adds
    // no second entry.
    for (int32_t i = 0; i < count; ++i) {
        const std::string key = PATH_KEY + ToText(i);
        if (UtilSave::HasKey(key) && UtilSave::GetString(key) != m_filepath) continue;
        m_path_index = i;
        return;
    }
    // A new path goes behind the last one: with two stored it gets "SpineDataPath2", and the count
    // becomes 3.
    UtilSave::SetString(PATH_KEY + ToText(count), m_filepath);
    UtilSave::SetInt(COUNT_KEY, count + 1);
    m_path_index = count;
}

void SpineSettingControl::SetSkin(const std::string& name) {
    if (auto* pose = GetSpineSkeleton()) {
        pose->SetSkin(name);
        // Comes after the skin is set, so that the slots are reset under the new skin and not
        // under the one before.
        pose->ResetSlots();
    }
}
void SpineSettingControl::PlayMotion(const std::string& name) {
    if (auto* player = Player()) player->Play(name, true);
}

// What is no number leaves the figure as it is.
void SpineSettingControl::Place() {
    const SpineSetting& s = Setting();
    float scale, x, y, turn, speed;
    // The texts are checked in three steps, so a half-typed field holds back as little as
    // possible: a bad Rotate still lets the figure move, and a bad TimeScale leaves just the speed
    // unchanged.
    if (!m_SpineObject || !Numbers({{&s.scale, &scale}, {&s.offsetx, &x}, {&s.offsety, &y}})) return;
    // The shaking is scaled with the figure, so it looks equally strong at any size: an offset of
    // 0.2 at scale 0.4 moves it by 0.08.
    m_SpineObject->SetLocalPosition({x + scale * m_rnd_x, y + scale * m_rnd_y, pos_z});
    if (!Numbers({{&s.rotate, &turn}})) return;
    m_SpineObject->SetLocalTurn(turn);
    m_SpineObject->SetLocalScale({scale, scale, scale});
    // A stopped motion has speed 0 whatever the text says, and takes the written speed again once
    // MotionStop is off.
    if (Numbers({{&s.timescl, &speed}})) Player()->m_Speed = MotionStop ? 0 : speed;
}

void SpineSettingControl::Drag() {
    SpineSetting& s = Setting();
    if (DeveloperKey::IsShiftHeld()) {
        auto* finger = InputManager::touchCount() == 1 ? InputManager::Instance()->GetTouchInfo(0) : nullptr;
        float x, y;
        // Lifting the finger ends the drag, so the next touch starts from its own place and the
        // figure does not jump.
        if (!finger) m_mouse_move = false;
        // While a text field has the focus the figure is not dragged, so typing and dragging do
        // not write the same offsets.
        if (finger && finger->isMoved() && m_focus_control.empty() && Numbers({{&s.offsetx, &x}, {&s.offsety, &y}})) {
            constexpr float PACE = 0.05f;
            // The first movement only notes where the finger is. After that, 40 units to the right
            // add 40 * 0.05 = 2 to OffsetX; the vertical difference is taken the other way round.
            if (m_mouse_move) {
                s.offsetx = ToText(x + (finger->x() - prev_x) * PACE);
                s.offsety = ToText(y + (prev_y - finger->y()) * PACE);
            }
            m_mouse_move = true;
            prev_x = finger->x(), prev_y = finger->y();
        }
        float scale;
        if (const float wheel = Input::Wheel(); wheel != 0 && Numbers({{&s.scale, &scale}}))
            s.scale = ToText(scale + wheel * 0.1f);
    }
}

void SpineSettingControl::Pose() {
    // Outside a hit both angles are 0 and the pose stays as the motion made it. A figure without
    // one of these bones simply does not bend there.
    if (auto* head = GetSpineBone("Head_01")) head->rot += m_rot1;
    if (auto* back = GetSpineBone("Spine_01")) back->rot += m_rot0;
}
void SpineSettingControl::MotionEnded() {
    // The end of a motion counts only in the last phase of a hit; one that ends during the swings
    // must not cut the hit short.
    if (m_mode == Mode::SPINE_DAMAGE_BACK) m_damage_finish = true;
    if (MotionStop) return;
    // Effects that do not loop end with the motion, while looping ones run on. A halted motion
    // leaves them all as they are.
    for (auto& effect : effect_data_list)
        if (!effect.loop) effect.play = false;
}

bool SpineSettingControl::Write(const char* ending, const std::string& text) {
    const std::string file = m_filepath + ending;
    // A file that failed to load is not overwritten, as its contents never reached the settings.
    // The result is still true, so the other file is saved and the tool can be left; errorText
    // tells what was skipped.
    if (std::ranges::find(m_Unread, file) != m_Unread.end())
        return errorText = file + " could not be read, and stays as it is", true;
    auto written = WriteFile(file, text);
    if (!written) errorText = written.Error();
    return bool(written);
}
bool SpineSettingControl::SaveSetting() {
    std::string text;
    for (auto& situation : SITUATIONS) {
        const SpineSetting& s = m_setting[situation.name];
        // The texts are written as they stand in the fields, in the order that LoadSpine reads
        // them.
        text += s.name + "," + s.offsetx + "," + s.offsety + "," + s.scale + "," + s.rotate + "," + s.timescl + "\n";
    }
    // The effects are saved only if the settings were, so a failure here keeps its own message.
    return Write(".csv", text) && SaveEffects();
}

// --- Its controls

void SpineSettingControl::LateUpdate() {
    if (m_mode == Mode::FILESELECT)
        DrawFileSelect();
    else if (m_mode == Mode::SPINE_SETTING)
        DrawSetting();
    // Runs after the controls, so a hit started by the button takes its first step in the same
    // pass.
    StepDamage();
    // Asked after the fields have been drawn; Drag uses the answer in the next Update.
    m_focus_control = ImmediateGui::FocusedName();
}

void SpineSettingControl::DrawFileSelect() {
    constexpr int32_t LONGEST = 256;
    const int32_t count = UtilSave::GetInt(COUNT_KEY);
    const auto go = [&](int32_t by) {
        m_path_index += by;
        // If nothing is stored under that index, the index still moves but the path in the field
        // stays.
        if (const std::string key = PATH_KEY + ToText(m_path_index); UtilSave::HasKey(key))
            m_filepath = UtilSave::GetString(key);
    };
    if (m_path_index > 0 && Press(0, 20, 10, "Prev")) go(-1);
    // After Start the index may stand one past the last path. With three stored it is 3, so "Prev"
    // is offered and leads to the last one, while "Next" is not.
    if (m_path_index < count - 1 && Press(10, 20, 10, "Next")) go(1);
    m_filepath = ImmediateGui::TextField(At(0, 5, 80, 4), m_filepath, LONGEST);
    Say(0, 10, 80, errorText);
    if (Press(0, 15, 20, "Spine Load")) UpdateSpine(m_filepath, "", "");
}

void SpineSettingControl::DrawSetting() {
    // This stays bound to the entry of the situation being drawn. After a change of situation the
    // fields further down still write to the old one, and the next Update sets up the new one.
    SpineSetting& s = Setting();
    const auto field = [](float x, float y, const char* name, std::string& value) {
        Say(x, y, 10, name);
        // The name has to be given before the field is drawn, since the focus is later asked for
        // by name.
        ImmediateGui::SetNextName(name);
        value = ImmediateGui::TextField(At(x, y + 4, 10, 4), value);
    };
    Say(70, 2, 20, s.name);
    Say(0, 10, 65, errorText);
    if (CardTool) {
        if (Press(70, 6, 20, "Spine変更")) ClearEffect(""), m_mode = Mode::FILESELECT;
    } else {
        if (situation_index < SITUATION_NUM - 1 && Press(80, 10, 10, "次へ"))
            ++situation_index, m_mode = Mode::SPINE_SETUP;
        if (situation_index > 0 && Press(70, 10, 10, "戻る")) --situation_index, m_mode = Mode::SPINE_SETUP;
        // The tool stays open when saving fails, so the message can be read and the settings are
        // not lost.
        if (Press(70, 6, 20, "保存＆終了") && SaveSetting()) ClearEffect(""), m_mode = Mode::FILESELECT;
    }
    // Resets this situation alone, and does so before the fields are drawn, so they show the
    // defaults at once.
    if (Press(90, 10, 10, "Reset")) s = Defaults(Situation());
    if (Press(22, 22, 10, MotionStop ? "Motion Stop" : "Motion Play")) MotionStop = !MotionStop;
    // Not offered while the motion is halted, as a hit relies on its motion running on.
    if (!MotionStop && Press(90, 28, 10, "Damage")) StartDamage();
    field(70, 14, "OffsetX", s.offsetx);
    field(80, 14, "OffsetY", s.offsety);
    field(90, 14, "TimeScale", s.timescl);
    field(70, 24, "Scale", s.scale);
    field(80, 24, "Rotate", s.rotate);
    DrawLists();

    const float length = GetSpineMotionTime(), time = GetSpineMotionPlayTime();
    Say(5, 22, 20, "Motion Time " + ToText(time) + "/" + ToText(length));
    const float moved = ImmediateGui::HorizontalSlider(At(5, 26, 50, 4), time, 0, length);
    // An untouched slider gives back the time it was given, so a difference means that it was
    // moved. The motion is then halted, or it would run on from the chosen moment.
    if (moved != time) {
        SetSpineMotionPlayTime(moved);
        MotionStop = true;
    }
    if (Press(32, 22, 10, "Effectリセット")) {
        ClearEffect("");
        if (auto* sound = GameSound::Instance()) sound->StopAcbSe();
    }
}

// --- A hit: the figure stands still and shakes, bends, swings back, and goes on as before

void SpineSettingControl::StartDamage() {
    auto* player = Player();
    // The side changes from hit to hit, as m_flip switches its sign.
    const float turn = m_flip * RandomFloat(10, 20);
    m_flip = m_flip < 0 ? 1.0f : -1.0f;
    m_rot0_base = m_rot0 = turn;
    // The head bends half as much again as the back: 12 gives 18.
    m_rot1_base = m_rot1 = 1.5f * turn;
    m_damage_time = 0, m_damage_range = HIT;
    // Both are noted before the hit replaces them, as EndDamage has nothing else to go by.
    m_damage_mot_backup = player->Now() ? player->Now()->clip->name : "";
    m_damage_skin_backup = player->Pose()->Skin();
    if (player->m_Data->FindClip("30_dmg")) {
        // Without blending the motion of the hit sets in at once; EndDamage sets a blend time
        // again. A figure that lacks this clip keeps its current motion and is bent all the same.
        player->m_DefaultBlend = 0;
        player->Play("30_dmg", false);
    }
    if (player->m_Data->FindSkin("40_srw") >= 0) SetSkin("40_srw");
    m_damage_finish = false;
    m_damage_stop_time = STOP;
    m_mode = Mode::SPINE_DAMAGE_STOP;
}

void SpineSettingControl::StepDamage() {
    constexpr float SHAKE = 0.3f;
    if (m_mode == Mode::SPINE_DAMAGE_STOP) {
        // A new offset in each pass makes the figure tremble on the spot; Place applies it.
        m_rnd_x = SHAKE * RandomValue();
        m_rnd_y = SHAKE * RandomValue();
        m_damage_stop_time -= Clock::FrameSeconds();
        if (m_damage_stop_time >= 0) return;
        m_rnd_x = m_rnd_y = 0;
        m_mode = Mode::SPINE_DAMAGE;
    } else if (m_mode == Mode::SPINE_DAMAGE || m_mode == Mode::SPINE_DAMAGE_LAST) {
        const bool back = m_mode == Mode::SPINE_DAMAGE_LAST;
        m_damage_time += Clock::FrameSeconds();
        const float part = m_damage_time / m_damage_range;
        // The first swing follows the cosine, from the full bend back to upright; the second
        // follows the sine, out to the other side and back. Halfway through, the factors are about
        // 0.71 and 1. The last step can overshoot the end, where both turn negative, so max holds
        // the bend at 0.
        const float bend = std::max(back ? std::sin(part * PI) : std::cos(part * PI / 2), 0.0f);
        m_rot0 = m_rot0_base * bend, m_rot1 = m_rot1_base * bend;
        if (part <= 1) return;
        // The second swing goes the other way and is weaker: a bend of 12 becomes -3.6.
        m_rot0_base *= -0.3f, m_rot1_base *= -0.3f;
        m_damage_time = 0, m_damage_range = HIT;
        m_mode = back ? Mode::SPINE_DAMAGE_BACK : Mode::SPINE_DAMAGE_LAST;
    } else if (m_mode == Mode::SPINE_DAMAGE_BACK) {
        // A motion that is over already, or stands still, never comes to an end.
        auto* now = Player()->Now();
        // A looping motion waits here for MotionEnded to set m_damage_finish.
        if (m_damage_finish || !now || Player()->m_Speed <= 0 || (!now->loop && now->time >= now->clip->length))
            EndDamage();
    }
}
void SpineSettingControl::EndDamage() {
    m_rot0 = m_rot1 = 0;
    // Set before the old motion is played, so that the change back to it is blended.
    Player()->m_DefaultBlend = 0.2f;
    PlayMotion(m_damage_mot_backup);
    SetSkin(m_damage_skin_backup);
    m_mode = Mode::SPINE_SETTING;
}

// --- Lists of what the figure has

namespace {
template <class List>
std::vector<std::string> NamesOf(const List& list) {
    std::vector<std::string> names;
    for (auto& one : list) names.push_back(one.name);
    return names;
}
// The left text is shown and the right one is stored in condition_type. m_Condition is an index
// into this list.
constexpr std::pair<const char*, const char*> CONDITIONS[] = {{"条件なし判定なしで表示", "none"},
                                                              {"通常攻撃専用", "atk_normal"},
                                                              {"スキルアタック専用", "atk_skill_attack"},
                                                              {"ヒートアクションＡ専用", "atk_heat_a"},
                                                              {"ヒートアクションＢ専用", "atk_heat_b"},
                                                              {"ヒートアクションＣ専用", "atk_heat_c"},
                                                              {"ヒートアクションＤ専用", "atk_heat_d"},
                                                              {"ヒートアクションＥ専用", "atk_heat_e"},
                                                              {"ヒートアクションＦ専用", "atk_heat_f"},
                                                              {"バトルダメージ", "btl_damage"},
                                                              {"バトル以外", "home"},
                                                              {"ピヨリからの復帰", "btl_piyo_fukki"}};
}  // namespace

void SpineSettingControl::DrawLists() {
    auto* player = Player();
    // Needs a loaded figure, which is given as this is drawn only in the setting mode, after
    // LoadSpine has succeeded.
    const SkelData& data = *player->m_Data;
    const auto skins = NamesOf(data.m_Skins), motions = NamesOf(data.m_Clips);
    Say(70, 32, 10, player->Pose()->Skin());
    // The name is stored as well as applied, so that SetupSituation can put the skin on again in
    // the next situation. The motion below is treated the same way.
    if (const int32_t i = PickFrom(70, 36, 32, m_ScrollFace, skins); i >= 0) SetSkin(skin_name = skins[i]);
    Say(85, 32, 10, player->Now() ? player->Now()->clip->name : "");
    if (const int32_t i = PickFrom(85, 36, 32, m_ScrollMotion, motions); i >= 0) PlayMotion(anim_name = motions[i]);
    std::vector<std::string> conditions;
    for (auto& condition : CONDITIONS) conditions.emplace_back(condition.first);
    // A button used as a plate for the current condition; pressing it has no effect.
    Press(85, 67, 15, conditions[m_Condition]);
    if (const int32_t i = PickFrom(85, 72, 20, m_ScrollCondition, conditions); i >= 0) {
        m_Condition = static_cast<size_t>(i);
        condition_type = CONDITIONS[i].second;
    }
}
