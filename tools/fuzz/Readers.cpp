// Feeds every reader of data that comes from outside. The first byte chooses the reader; a FormatError is its right
// answer to damaged data, anything else that ends it is a finding.
// tools/fuzz/run builds it and lets it search for a minute.
#include <fstream>

#include "assets/ComAssetBundle.h"
#include "assets/ComNetFile.h"
#include "assets/SpineSoundSetting.h"
#include "data/master/GameParamLoad.h"
#include "data/master/MasterTable.h"
#include "data/player/GameUser.h"
#include "data/source/SampleData.h"
#include "engine/base/Codec.h"
#include "engine/base/File.h"
#include "engine/base/Json.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Preferences.h"
#include "engine/base/Text.h"
#include "engine/base/Xml.h"
#include "engine/device/Device.h"
#include "engine/render/TextLayout.h"
#include "engine/scene/AssetBundle.h"
#include "engine/skeleton/SkelData.h"
#include "engine/sound/SampleReader.h"
#include "engine/sound/SoundSheet.h"
#include "engine/sound/Synth.h"
#include "features/gvg/GameNetWSCmdBase.h"
#include "features/gvg/GameNetWSCmdManager.h"
#include "features/gvg/GvGBtlEventQueue.h"
#include "features/gvg/GvGBtlOfflineManager.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/MenuGvGBtlFormErrorHandler.h"
#include "framework/layout/Layout.h"
#include "framework/layout/LayoutAnimation.h"
#include "framework/layout/LayoutSource.h"
#include "framework/layout/LayoutTemplates.h"
#include "framework/layout/PXAnimation.h"
#include "framework/layout/PXLayout.h"
#include "framework/layout/SwfFile.h"
#include "framework/layout/TexUVList.h"
#include "framework/sys/ImageFont.h"
#include "framework/util/Cipher.h"
#include "framework/util/CsvReader.h"
#include "framework/util/DeviceCipher.h"
#include "framework/util/MessageBank.h"
#include "framework/util/UtilMes.h"
#include "net/ApplyReply.h"
#include "net/commands/All.h"
#include "platform/AtomManager.h"
#include "presentation/EffectSetting.h"
#include "scenes/SusDataMain.h"
#include "story/GameEventScriptCommandList.h"
#include "story/TutoPlayMain.h"

namespace {
template <class T>
T Record(ByteView data) {
    T record{};
    ReadJson(data.Text(), record);
    return record;
}

template <class T>
void ReadFont(ByteView data) {
    auto font = New<T>();
    font->AddTexture(Texture::White());
    font->ReadSliceData(data.Text());
}

void ReadMasterTable(ByteView data) {
    if (data.empty()) return;
    constexpr int32_t FIRST = GameParamLoad::eStepAll::MESSAGE_LEGION + 1;
    int32_t step = FIRST + data[0] % (GameParamLoad::eStepAll::END_ALL - FIRST);
    GameParamLoad::SetParamInt(data.subspan(1), step);
    GameParamLoad::SetParamString(ByteView(data.subspan(1)).Text(), step);
}

void ReadTexts(ByteView data) {
    std::string_view text = data.Text();
    for (auto encoding : {Encoding::ShiftJis, Encoding::EucJp, Encoding::Utf16, Encoding::Utf8, Encoding::Ascii})
        Encode(Decode(data, encoding), encoding);
    int32_t middle = Units(text) / 2;
    CutUnits(text, middle), SubUnits(text, middle, 3), UnitAt(text, middle), FoldCase(text), TextElements(text);
    UtilMes::GetTextSpeNumChara(text, middle, true);
    UtilMes::SetTextSubstitution(text, {1, "two"});
    ParseFloat(text), DateTime::Parse(text), IsBelow("/data", text);
    if (auto path = SafePath("/data", text); path && !IsBelow("/data", *path) && *path != "/data/.") {
        std::string_view rest = std::string_view(*path).substr(5);  // only "." and "/" may be left
        if (rest.find_first_not_of("./") != rest.npos) __builtin_trap();
    }
}

void ReadCodes(ByteView data) {
    (void)FromBase64(data.Text());
    (void)FromHex(data.Text());
    (void)Inflate(data, 1 << 20);
    (void)AesDecrypt(data, Bytes(32), Bytes(16));
}

void ReadBundle(ByteView data) {
    auto bundle = AssetBundle::FromBytes(data.Copy(), "fuzz");
    if (!bundle) return;
    for (auto& name : bundle->Names()) bundle->Load(name);
    bundle->Unload(true);
    FreeReleasedObjects();
}
std::string SampleBundle() {
    const Bytes picture = EncodePng({1, 1, {Color32()}}),
                parts = AssetBundle::Pack({{"base.png", picture}, {"slices.csv", "a,1,1\n"}});
    const Bytes model = AssetBundle::Pack(
        {{"model.txt", R"({"size":[1,1],"bones":[{"name":"root"}],"slots":[]})"}, {"texture.png", picture}});
    const Bytes effects =
        AssetBundle::Pack({{"a.txt", R"({"particles":{"system":{"rate":1}}})"}, {"frames.csv", "f,a,a,a,a\n"}});
    return std::string(
        ByteView(
            AssetBundle::Pack(
                {{"a.set", parts}, {"b.set", picture}, {"c.model", model}, {"d.txt", "text"}, {"e.effects", effects}}))
            .Text());
}

// The master data, with which replies and messages are looked up.
void NeedData() {
    static const bool read = (ReadSampleData(), true);
    (void)read;
}

// The text of a record in which every list has an element, so that the search knows all keys.
void AddElements(const ValueType& type, void* value) {
    if (type.kind == ValueType::Record)
        for (auto& field : type.record().fields) AddElements(*field.type, static_cast<char*>(value) + field.offset);
    else if (type.item)
        AddElements(*type.item, type.make(value, 1));
}
std::string TextOf(const ValueType& type, const void* record) {
    JsonWriter json;
    WriteJson(json, type, record);
    return json.Result();
}

struct Reply {
    void (*read)(std::string_view text);
    std::string (*sample)();
};
template <class C>
constexpr Reply ReplyOf{[](std::string_view text) {
                            decltype(C::data) reply;
                            ReadJson(text, reply);
                            ApplyReply(reply);
                        },
                        [] {
                            decltype(C::data) reply;
                            AddElements(ValueTypeOf<decltype(reply)>(), &reply);
                            return TextOf(ValueTypeOf<decltype(reply)>(), &reply);
                        }};
#define COMMANDS_AGAIN
#undef COMMAND
#define COMMAND(Name, ...) ReplyOf<Name>,
constexpr Reply REPLIES[] = {
#include "net/commands/All.h"
};

// Two bytes choose the command.
void ReadReply(ByteView data) {
    if (data.size() < 2) return;
    NeedData();
    REPLIES[(data[0] | data[1] << 8) % std::size(REPLIES)].read(ByteView(data.subspan(2)).Text());
    GameUser::Clear();
}

GvG::GuildWar& War() {
    NeedData();
    GvGBtlStateContext::CreateInstance()->Initialize(EnGvGSetType::SetGvG);
    GvGBtlOfflineManager::CreateInstance();
    GvGBtlOfflineManager::Instance()->SetupDefaultGuild(3);
    GvGBtlStateContext::m_SoloPlayFlag = GvGBtlStateContext::m_IsLoading = false;
    return *GvGBtlOfflineManager::Instance()->War();
}
void ReadWarMessage(ByteView data) {
    War();
    New<GameNetWSCmdManager>(false)->OnRecvMessage(std::string(data.Text()));
    GvGBtlEventQueue::Instance()->AllClear();
    MenuGvGBtlFormErrorHandler::Clear();
}
template <class... Command>
std::vector<std::string> WarMessages() {
    const auto answer = [](const auto& sent) {
        const auto reply = War().Receive(sent);
        return reply ? TextOf(reply->Type(), reply.get()) : "";
    };
    return {answer(typename Command::ParamaterSend())...};
}

void ReadSuspendedFight(ByteView data) {
    static const CipherRijndael cipher(SusDataMain::Password, DeviceCipher::Salt);
    std::ofstream(JoinPath(Folders().cache, SusDataMain::FILE_NAME)) << cipher.EncryptToBase64(data.Text()) << "\n";
    if (SusDataMain::ChkSusData()) SusDataMain::ContSusDataSetParam();
    GameBattle::SetParamClear();
}
std::string SuspendedFight() {
    const DateTime now = DateTime::Now();
    SusDataMain::ContSusDataSaveQuest(R"({"sc":"0","seq":"0","st":")" + now.ToText() + R"(","endDt":")" +
                                      now.AddHours(99).ToText() + "\"}");
    return *SusDataMain::m_ResData;
}

void ReadSound(ByteView data) {
    constexpr size_t ENOUGH = 1 << 21;
    const Bytes bytes = data.Copy();
    SampleReader reader(bytes);
    std::vector<int16_t> samples;
    while (samples.size() < ENOUGH && reader.Next(samples)) {
    }
}

void ReadLink(ByteView data) {
    AppPreference::AtomDefinition_setCustomScheme("a");
    AppPreference::AtomDefinition_setCustomSchemeDelimiter(";");
    Application::SetOption("url", std::string(data.Text()));
    AtomHandler::AnalyzeCustomScheme();
    AppPreferences().DeleteAll();
}

void ReadDownloadList(ByteView data) {
    for (auto& row : ReadAssetList(std::string(data.Text()), "fuzz"))
        for (auto& cell : row) UtilAssetBundle::ParseHash(cell);
}

using namespace std::string_literals;

struct {
    void (*read)(ByteView);
    std::string sample;  // where the search begins
} const READERS[] = {
    {ReadReply, R"(\0\0{"sc":"0","st":"2024-01-02 03:04:05","userItemList":[{"itemId":1,"count":"2"}]})"},
    {ReadWarMessage, R"({"command":"GET_INFO","sc":0})"},
    {ReadSuspendedFight, "[Q06]"},
    {ReadSound, std::string(ByteView(Synth::Encode(std::vector<float>(1920, 0.1f), 1, 64000)).Text())},
    {ReadLink, "a:b"},
    {ReadDownloadList, "a.acb,0123456789abcdef0123456789abcdef,5\r\n"},
    {[](ByteView data) { Json::Parse(Json::Parse(data.Text()).ToText()); },
     R"([1,2.5,-3e5,"\u3042\n",null,true,{"a":{}}])"},
    {[](ByteView data) { JsonMemberText(data.Text(), "param"); }, R"({"a":[1],"param":{"sc":"0"}})"},
    {[](ByteView data) { New<Layout>()->LoadFromString(data.Text()); },
     "<AbsoluteLayout id='r' width='10'><ImageView id='a' color='ff00ff00' x='1'/><TextView id='t'/>"
     "<ScrollView id='s'><MaskView/></ScrollView></AbsoluteLayout>"},
    {[](ByteView data) { New<LayoutAnimation>()->ReadXmlString(data.Text()); },
     "<LayoutAnim><Label>go_in 0:st_in 10:</Label><Layer id='a'><Pos>0 1 2:10 3 4:</Pos></Layer></LayoutAnim>"},
    {[](ByteView data) { New<Layout>()->LoadFormPXLayout(Record<PXL::PXLayout>(data)); },
     R"({"AbsoluteLayoutList":[{"ID":"r","ChildList":[{"type":1,"index":0}]}],"ImageViewList":[{"ID":"a"}]})"},
    {[](ByteView data) { PXALoader::LoadAnimation(Record<PXA::PXAnimation>(data), *New<LayoutAnimation>()); },
     R"({"ViewFrameAnimationList":[{"ID":"a","FrameNum":10,"FrameDataList":[{}],"LabelDic":[{}],"LabelList":["st_in"]}]})"},
    {[](ByteView data) { LayoutSource(data.Text(), "root_fuzz", "fuzz"); },
     "image a 10 20 30 40\n  text t \"x\"\nanim go_in 5\n"},
    {[](ByteView data) { New<TexUVListManager>()->Add(data, Texture::White()); }, "pack,100,100\r\na,0,0,10,10\r\n"},
    {[](ByteView data) { SwfFileHeader().Setup(data, 0); }, "PvSwf\0\0\0HEAD\1\0\0\0"s},
    {[](ByteView data) { SwfFileLabel().Setup(data, 0); }, "LABL\1\0\0\0"s},
    {[](ByteView data) { SwfFileSlice().Setup(data, 0); }, "SLIC\1\0\0\0"s},
    {[](ByteView data) { SwfFileAnim().Setup(data, 0); }, "ANIM\1\0\0\0"s},
    {[](ByteView data) { New<MessageBank>()->Setup(data); },
     "\1\0\0\0\1\0\0\0\0\0\0\0\0\0\0\0\40\0\0\0\2\0\0\0\42\0\0\0\2\0\0\0a\0b\0"s},
    {[](ByteView data) { CsvReader::CsvToArrayList(data.Text()); }, "a, \"b\"\"c\n\" ,\r\nd"},
    {[](ByteView data) { ReadPack(data); }, "\1\0\0\0"s},
    {ReadMasterTable, "\1\1\0\0\0\2\0\0\0"s},
    {ReadFont<BMFontResource>,
     "<font><chars><char id='97' x='0' y='0' width='1' height='1' xoffset='0' yoffset='0' "
     "xadvance='1' page='0'/></chars></font>"},
    {ReadFont<FontTexGenResource>, "a,0,0,0,1,1\n"},
    {[](ByteView data) { TutoPlayMain::ReadScript(data); }, "WaitFree,1,,,\0SetMessage,0,a,b,c\0"s},
    {[](ByteView data) { GameEventScriptCommandList().SetCommandList(std::string(data.Text())); },
     "x\nx,1,5\nTALK,1,2,CH0100023&CH1,1,NONE/UP,1\n<Emphasis>a</"
     "Emphasis>{0}\nSET_SELECT,1,2,1\nMESSAGE,1\na\nEND_SELECT\nEND"},
    {[](ByteView data) { SkelData::Read(data.Text(), Texture::White(), "fuzz"); },
     R"({"bones":[{"name":"root"}],"slots":[]})"},
    {[](ByteView data) { SoundSheet::Read(data.Copy(), {}, "fuzz"); },
     "CUES\1\0\0\0\3\0\0\0\1\0\0\0a\0\0\0\0\0\0\x80\x3f\x21\0\0\0\1\0\0\0z"s},
    {[](ByteView data) { SpineSoundSetting::Read("fuzz", data); }, "hit,1,heal\n"},
    {[](ByteView data) { DecodeImage(data); }, std::string(ByteView(EncodePng({1, 1, {Color32()}})).Text())},
    {[](ByteView data) {
         TextLayout().Build(data.Text(), {}, {0, 0, 300, 100});
     },
     "<color=#ff0000>a<b>b</b></color>\n<size=9>c</size>"},
    {ReadBundle, SampleBundle()},
    {[](ByteView data) { ComNetFile::MakeTextureFromRawData(data); }, "\1\2\3\4\1\0\0\0\1\0\0\0\4\0\0\0\1\0\0\0"s},
    {ReadTexts, "a<b>c</b>{%0}\xE6\xBC\xA2/../x"},
    {ReadCodes, "QUJD"},
};
}  // namespace

// Fills an empty folder of findings with the samples.
extern "C" int LLVMFuzzerInitialize(int* count, char*** words) {
    LayoutTemplates::Install();  // what the files in bundles become
    PresentationAssets::AddMakers();
    av_log_set_level(AV_LOG_QUIET);
    Folders().persistent = Folders().cache = "build/fuzz/data";
    (void)MakeFolder(Folders().cache);
    const std::string folder = (*words)[*count - 1];
    if (!FolderExists(folder)) return 0;
    int32_t number = 0;
    const auto add = [&](size_t reader, const std::string& sample) {
        (void)WriteFile(JoinPath(folder, "sample" + std::to_string(number++)), static_cast<char>(reader) + sample);
    };
    for (size_t i = 0; i < std::size(READERS); ++i) {
        add(i, READERS[i].sample);
        if (READERS[i].read == ReadReply)
            for (size_t k = 0; k < std::size(REPLIES); ++k)
                add(i, std::string{static_cast<char>(k), static_cast<char>(k >> 8)} + REPLIES[k].sample());
        if (READERS[i].read == ReadSuspendedFight) add(i, SuspendedFight());
        if (READERS[i].read == ReadWarMessage)
            for (auto& text : WarMessages<GvG::STRIKE_BEGIN, GvG::STRIKE_END, GvG::GET_INFO, GvG::GET_UNIT_INFO,
                                          GvG::GET_LOG, GvG::GET_SENKYOU, GvG::GET_RETURN_INFO, GvG::USE_ABILITY>())
                add(i, text);
    }
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    if (size == 0) return 0;
    LogCapture quiet;
    try {
        READERS[data[0] % std::size(READERS)].read(ByteView(data + 1, size - 1));
    } catch (const FormatError&) {
    }
    FreeReleasedObjects();
    return 0;
}
