#include "assets/GameSoundMan.h"

#include "assets/CriDataMan.h"
#include "engine/base/File.h"
#include "engine/base/Log.h"

namespace {
template <class List, class Test>
auto* First(List& list, Test test) {
    auto found = std::ranges::find_if(list, test);
    return found == list.end() ? nullptr : &*found;
}

void ReleaseFile(int32_t& download) {
    auto* files = CriDataMan::Instance();
    if (download >= 0 && files) files->ReleaseCriDownloadList(download);
    download = -1;
}

// What cannot be read is asked for again the next time, instead of being silent for good.
void FetchAnew(const std::string& path) {
    if (path.empty()) return;
    if (auto deleted = DeleteFile(path); !deleted) LogWarning(deleted.Error());
}

// Runs a state machine until it rests.
template <class Data, class F>
void RunStates(Data& data, F step) {
    for (int32_t before = -1; before != data.status;) before = data.status, step(data);
}
}  // namespace

void GameSoundMan::Awake() {
    Owner()->KeepOverScenes();
    m_Instance = this;
}

void GameSoundMan::Update() {
    if (m_Mode == MODE::WAIT) {
        if (!SoundMixer::IsStarted()) return;
        m_CriSound = New<CriSound>();
        m_Mode = MODE::IDLE;
    }
    if (!CriDataMan::Instance()) return;
    for (auto& pack : se_pack_data_list) RunStates(pack, [&](auto& data) { Step(data); });
    for (auto& bgm : bgm_data_list) RunStates(bgm, [&](auto& data) { Step(data); });
}

void GameSoundMan::OnDestroy() {
    UnloadSoundAll();
    UnloadBgmAll();
    if (m_CriSound) m_CriSound->SetRelease();
    m_CriSound = nullptr;
}

// --- Cue sheets

void GameSoundMan::Step(SePackData& pack) {
    auto* files = CriDataMan::Instance();
    switch (pack.status) {
        case ResSeStatus::DOWNLOAD:
            pack.download_acb = files->CriFileDownload(pack.cue_sheet + ".acb");
            pack.status = ResSeStatus::DOWNLOAD_ACB_WAIT;
            break;
        case ResSeStatus::DOWNLOAD_ACB_WAIT:
            if (!files->IsReady(pack.download_acb)) break;
            if (!pack.none_awb) pack.download_awb = files->CriFileDownload(pack.cue_sheet + ".awb");
            pack.status = pack.none_awb ? ResSeStatus::LOAD : ResSeStatus::DOWNLOAD_AWB_WAIT;
            break;
        case ResSeStatus::DOWNLOAD_AWB_WAIT:
            if (files->IsReady(pack.download_awb)) pack.status = ResSeStatus::LOAD;
            break;
        case ResSeStatus::LOAD: {
            const std::string path = files->GetInstallPath(pack.download_acb),
                              waves = files->GetInstallPath(pack.download_awb);
            if (!path.empty()) pack.sheet = m_CriSound->LoadAcbFile(path, waves);
            if (!pack.sheet) FetchAnew(path), FetchAnew(waves);
            pack.status = ResSeStatus::READY;
            break;
        }
        case ResSeStatus::READY:
            std::erase_if(pack.soundplay_list, [&](SePlayData& play) { return !StepPlay(pack, play); });
            break;
    }
}

bool GameSoundMan::StepPlay(SePackData& pack, SePlayData& play) {
    if (play.status == PlayStatus::WAIT) {
        if (pack.sheet && play.cueid >= 0) play.cuename = pack.sheet->NameOf(play.cueid);
        if (!pack.sheet || play.cuename.empty()) return false;
        play.playback = m_CriSound->PlayAcbSound(pack.sheet, play.cuename, play.set_volume, play.loop);
        play.play_volume = play.set_volume;
        play.status = PlayStatus::PLAY;
        return play.playback != 0;
    }
    const eSoundState state = SoundMixer::State(play.playback);
    if (state == eSoundState::REMOVED) return false;
    if (state == eSoundState::PREPARING) return true;
    if (play.status == PlayStatus::REQ_STOP) {
        CriSound::StopAcbSePlayback(play.playback);
        return false;
    }
    if (play.play_volume != play.set_volume)
        m_CriSound->SetAcbVolume(pack.sheet, play.playback, play.cuename, play.play_volume = play.set_volume);
    return true;
}

const GameSoundMan::SePackData* GameSoundMan::Find(SePack se_pack) const {
    return First(se_pack_data_list, [&](auto& pack) { return pack.id == se_pack; });
}
const GameSoundMan::SePlayData* GameSoundMan::Find(SePlay se_play) const {
    auto* pack = Find(SePack{se_play.category, se_play.sepack_id});
    return pack ? First(pack->soundplay_list, [&](auto& play) { return play.id == se_play; }) : nullptr;
}

bool GameSoundMan::IsLoadSound(const std::string& sound_pack_name, SoundCategory category) const {
    return std::ranges::any_of(se_pack_data_list, [&](auto& pack) {
        return pack.id.category == category && pack.cue_sheet == sound_pack_name;
    });
}

GameSoundMan::SePack GameSoundMan::LoadSound(const std::string& sound_pack_name, SoundCategory category,
                                             bool none_awb) {
    for (auto& pack : se_pack_data_list)
        if (pack.id.category == category && pack.cue_sheet == sound_pack_name) return pack.id;
    SePackData pack;
    pack.id = {category, SeDataIDCount++};
    pack.cue_sheet = sound_pack_name;
    pack.none_awb = none_awb;
    se_pack_data_list.push_back(pack);
    return pack.id;
}

bool GameSoundMan::IsReadySound(SePack se_pack) const {
    auto* pack = Find(se_pack);
    return !pack || pack->status == ResSeStatus::READY;
}

void GameSoundMan::Release(SePackData& pack) {
    for (auto& play : pack.soundplay_list) CriSound::StopAcbSePlayback(play.playback);
    ReleaseFile(pack.download_acb);
    ReleaseFile(pack.download_awb);
}
void GameSoundMan::UnloadSound(SePack se_pack) {
    if (auto* pack = Edit(se_pack)) Release(*pack);
    std::erase_if(se_pack_data_list, [&](auto& pack) { return pack.id == se_pack; });
}
void GameSoundMan::UnloadSound(SoundCategory category) {
    std::erase_if(se_pack_data_list, [&](auto& pack) { return pack.id.category == category && (Release(pack), true); });
}
void GameSoundMan::UnloadSoundAll() {
    for (auto& pack : se_pack_data_list) Release(pack);
    se_pack_data_list.clear();
}

GameSoundMan::SePlay GameSoundMan::AddPlay(SePack se_pack, SePlayData play) {
    auto* pack = Edit(se_pack);
    if (!pack) return {};
    // One loop is enough, but one that is about to stop would take the new sound with it. Several who cry out with one
    // voice in the same frame are heard as one: they would be louder than all else.
    auto* same = First(pack->soundplay_list, [&](auto& other) {
        const bool together = play.loop ? other.loop && other.status != PlayStatus::REQ_STOP
                                        : se_pack.category == SoundCategory::VOICE && other.status == PlayStatus::WAIT;
        return together &&
               (play.cueid >= 0 ? other.cueid == play.cueid : other.cueid < 0 && other.cuename == play.cuename);
    });
    if (same) {
        same->set_volume = play.set_volume;
        return same->id;
    }
    play.id = {se_pack.category, se_pack.sepack_id, pack->PlayIDCount++};
    return pack->soundplay_list.emplace_back(std::move(play)).id;
}
GameSoundMan::SePlay GameSoundMan::PlaySound(SePack se_pack, const std::string& cuename, float volume, bool loop) {
    return AddPlay(se_pack, {.cuename = cuename, .loop = loop, .set_volume = volume});
}
GameSoundMan::SePlay GameSoundMan::PlaySound(SePack se_pack, int32_t cueid, float volume, bool loop) {
    return AddPlay(se_pack, {.cueid = cueid, .loop = loop, .set_volume = volume});
}

void GameSoundMan::SetSoundVolume(SePlay se_play, float volume) {
    if (auto* play = Edit(se_play)) play->set_volume = volume;
}
void GameSoundMan::StopSound(SePlay se_play) {
    if (auto* play = Edit(se_play)) play->status = PlayStatus::REQ_STOP;
}
bool GameSoundMan::SoundIsEnable(SePlay se_play) const { return Find(se_play); }

bool GameSoundMan::IsExistCue(SePack se_pack, const std::string& cue_name) const {
    auto* cues = GetCueInfo(se_pack);
    return cues && std::ranges::any_of(*cues, [&](auto& cue) { return cue.name == cue_name; });
}
const std::vector<SoundSheet::Cue>* GameSoundMan::GetCueInfo(SePack se_pack) const {
    auto* pack = Find(se_pack);
    return pack && pack->sheet ? &pack->sheet->Cues() : nullptr;
}

void GameSoundMan::StopSe() {
    if (m_CriSound) m_CriSound->StopSe();
}
void GameSoundMan::StopAcbSe() {
    if (m_CriSound) m_CriSound->StopAcbSe();
}

// --- Music

void GameSoundMan::Step(BgmData& bgm) {
    auto* files = CriDataMan::Instance();
    switch (bgm.status) {
        case ResBgmStatus::DOWNLOAD:
            bgm.download_hca = files->CriFileDownload(bgm.bgm_filename + ".hca");
            bgm.status = ResBgmStatus::WAIT;
            break;
        case ResBgmStatus::WAIT: {
            if (!files->IsReady(bgm.download_hca)) break;
            const std::string path = files->GetInstallPath(bgm.download_hca);
            bgm.status = path.empty() ? ResBgmStatus::ERROR : ResBgmStatus::READY;
            if (path.empty()) break;
            bgm.player = m_CriSound->LoadHcaBgm(path);
            bgm.playback = m_CriSound->PreloadHca(bgm.player, bgm.loop, bgm.play_volume = bgm.set_volume);
            break;
        }
        case ResBgmStatus::READY:
            if (bgm.player->IsReady() && bgm.player->Frames() == 0) {
                FetchAnew(files->GetInstallPath(bgm.download_hca));
                bgm.status = ResBgmStatus::ERROR;
                break;
            }
            if (bgm.play && !bgm.is_play) CriSound::PlayHca(bgm.playback);
            if (!bgm.play && bgm.is_play) CriSound::StopHca(bgm.playback);
            bgm.is_play = bgm.play;
            if (bgm.play && bgm.set_volume != bgm.play_volume)
                CriSound::SetHcaVolume(bgm.playback, bgm.play_volume = bgm.set_volume);
            break;
        case ResBgmStatus::ERROR:
            break;
    }
}

const GameSoundMan::BgmData* GameSoundMan::Find(BgmPlay bgm_play) const {
    return First(bgm_data_list, [&](auto& bgm) { return bgm.id == bgm_play; });
}

GameSoundMan::BgmPlay GameSoundMan::LoadBGM(const std::string& bgm_name, SoundCategory category) {
    for (auto& bgm : bgm_data_list)
        if (bgm.id.category == category && bgm.bgm_filename == bgm_name) return bgm.id;
    BgmData bgm;
    bgm.id = {category, BgmDataIDCount++};
    bgm.bgm_filename = bgm_name;
    bgm_data_list.push_back(bgm);
    return bgm.id;
}

void GameSoundMan::PlayBGM(BgmPlay bgm_play) {
    if (auto* bgm = Edit(bgm_play)) bgm->play = true;
}
void GameSoundMan::StopBGM(BgmPlay bgm_play) {
    if (auto* bgm = Edit(bgm_play)) bgm->play = false;
}
void GameSoundMan::SetVolumeBGM(BgmPlay bgm_play, float volume) {
    if (auto* bgm = Edit(bgm_play)) bgm->set_volume = volume;
}
bool GameSoundMan::IsReadyBgm(BgmPlay bgm_play) const {
    auto* bgm = Find(bgm_play);
    return !bgm || bgm->status == ResBgmStatus::READY || bgm->status == ResBgmStatus::ERROR;
}
bool GameSoundMan::ChkBgmPlay(BgmPlay bgm_play) const {
    auto* bgm = Find(bgm_play);
    return bgm && SoundMixer::State(bgm->playback) == eSoundState::PLAYING;
}

void GameSoundMan::Release(BgmData& bgm) {
    CriSound::UnloadHca(bgm.playback);
    ReleaseFile(bgm.download_hca);
}
void GameSoundMan::UnloadBgm(BgmPlay bgm_play) {
    if (auto* bgm = Edit(bgm_play)) Release(*bgm);
    std::erase_if(bgm_data_list, [&](auto& bgm) { return bgm.id == bgm_play; });
}
void GameSoundMan::UnloadBgm(SoundCategory category) {
    std::erase_if(bgm_data_list, [&](auto& bgm) { return bgm.id.category == category && (Release(bgm), true); });
}
void GameSoundMan::UnloadBgmAll() {
    for (auto& bgm : bgm_data_list) Release(bgm);
    bgm_data_list.clear();
}
