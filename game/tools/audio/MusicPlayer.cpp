/*
 * Plays lists of music through two sources that take turns. A public call silences what plays,
 * loads the pieces and starts a routine, which begins a piece with PlayClip, waits until its time
 * is up or it is skipped, and goes on to the next. Each new piece also starts a second routine
 * that shows its title. Silence ends both routines and both sources, so one list at most is under
 * way.
 */
#include "game/tools/audio/MusicPlayer.h"

#include <nlohmann/json.hpp>

#include "engine/files/Files.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"
#include "engine/input/Input.h"
#include "engine/log/Log.h"
#include "engine/sound/Sound.h"
#include "game/tools/audio/AudioClipConfig.h"
#include "game/tools/core/ListUtility.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"

COMPONENT(MusicPlayer)

namespace {
constexpr int skipKey = 'k';
bool MayPlay() { return MusicPlayer::main && Sound::IsRunning() && !Frame::quitting; }

// In the order of the enum, whose values are used as places in this list both ways.
constexpr std::string_view modes[] = {"Random", "Sequential_Loop", "Sequential_LoopLastTrack"};

const MusicPlaylist* FindPlaylist(const std::string& name) {
    // Read at the first request and kept. If reading fails, the error is logged once, and names
    // that weren't read give null.
    static const auto playlists = [] {
        std::map<std::string, MusicPlaylist> read;
        try {
            const std::string text = Files::ReadText(Files::Content() / "sound/playlists.json");
            FieldForm<decltype(read)>::Read(ParseJson(text), read, nullptr);
        } catch (const std::exception& problem) { Log::Error(std::string("playlists.json: ") + problem.what()); }
        return read;
    }();
    const auto found = playlists.find(name);
    return found == playlists.end() ? nullptr : &found->second;
}
}

std::string TextForm<PlaylistPlayMode>::Write(PlaylistPlayMode mode) { return std::string(modes[int(mode)]); }
PlaylistPlayMode TextForm<PlaylistPlayMode>::Read(std::string_view text) {
    const auto found = std::find(std::begin(modes), std::end(modes), text);
    if (found == std::end(modes)) throw JsonError("\"" + std::string(text) + "\" is no way to play a list");
    return PlaylistPlayMode(found - std::begin(modes));
}

void MusicPlayer::PlayMusicPlaylist(const std::string& name) {
    if (!MayPlay()) return;
    // Comes before the search, so an unknown name ends in silence with no current playlist.
    StopMusic();
    const MusicPlaylist* playlist = FindPlaylist(name);
    if (!playlist) return;
    currentPlaylist = name;
    main->Play(*playlist);
}

void MusicPlayer::Play(const MusicPlaylist& playlist) {
    Silence();
    const std::vector<Piece> pieces = Load(playlist);
    if (playlist.tracks.empty()) Log::Warning("No music tracks in playlist");
    if (pieces.empty()) return;                                // missing files are in the log already
    if (pieces.size() == 1) return PlayClip(pieces[0], true);  // has no seam
    const bool loopLast = playlist.playMode == PlaylistPlayMode::Sequential_LoopLastTrack;
    const bool isRandom = playlist.playMode == PlaylistPlayMode::Random;
    // The routines take the pieces by value, because they run on long after this list is gone.
    playlistRoutine = Start(isRandom ? PlayRandom(pieces) : PlaySequential(pieces, loopLast));
}

std::vector<MusicPlayer::Piece> MusicPlayer::Load(const MusicPlaylist& playlist) {
    std::vector<Piece> pieces;
    for (const std::string& track : playlist.tracks)
        if (Piece piece = SoundLibrary::FindMusic(track)) pieces.push_back(std::move(piece));
    return pieces;
}

void MusicPlayer::StopMusic() {
    if (Frame::quitting) return;
    currentPlaylist.clear();
    if (main) main->Silence();
}

void MusicPlayer::Silence() {
    // The routines go first, so that none is left to start another piece on a stopped source.
    playlistRoutine.Stop();
    announcement.Stop();
    source1.Stop();
    source2.Stop();
}

std::string MusicPlayer::CurrentPiece() const {
    for (const SoundSource* source : {&source1, &source2})
        if (source->IsPlaying()) return source->clip()->file().stem();
    return "";
}

void MusicPlayer::PlayClip(const Piece& piece, bool loop) {
    // Source 2 is the outgoing one if it plays or can still be heard, otherwise source 1. From
    // silence the first piece therefore begins on source 2, and the next on source 1 while source
    // 2 stops.
    SoundSource& outgoing = source2.IsPlaying() || !source2.IsSilent() ? source2 : source1;
    SoundSource& incoming = &outgoing == &source1 ? source2 : source1;
    outgoing.Stop();
    incoming.SetClip(piece);
    incoming.loop = loop;
    incoming.Play();
    // A title still waiting for its turn is dropped, as its piece is over.
    announcement.Stop();
    announcement = Start(Announce(piece));
}

// What the player has to know comes first.
Task<> MusicPlayer::Announce(Piece piece) {
    while (!MsgDrawer::IsFree()) co_await NextFrame();
    if (MsgDrawer::main) MsgDrawer::ShowMsg(Loc::Now_Playing().Inject(piece->title(), "title"));
}

// In real time: music goes on in a pause, and keeps its pace in time warp.
Task<> MusicPlayer::PlayedOut(Piece piece) {
    const double end = Clock::unscaledTime + piece->length();
    // Waits a frame before looking at the key. Otherwise the press that skipped one piece would
    // still count for the next, begun in the same frame, and skip that as well.
    do co_await NextFrame();
    while (Clock::unscaledTime < end && !(Input::WentDown(skipKey) && !Input::IsTextEdited()));
}

Task<> MusicPlayer::PlayRandom(std::vector<Piece> pieces) {
    for (Piece previous;;) {
        Piece next = *GetRandomItem(pieces);
        // Tries to avoid playing a piece twice running, but gives up after ten more draws: a list
        // that names one track twice holds the same clip twice and would never get out.
        for (int again = 0; again < 10 && next == previous; ++again) next = *GetRandomItem(pieces);
        PlayClip(next, false);
        previous = next;
        co_await PlayedOut(next);
    }
}

Task<> MusicPlayer::PlaySequential(std::vector<Piece> pieces, bool loopLast) {
    // Three pieces go 0, 1, 2, 0 and so on. With loopLast, piece 2 is looped by its source and the
    // routine ends, so the skip key no longer does anything.
    for (std::size_t i = 0;; i = (i + 1) % pieces.size()) {
        const bool stays = loopLast && i + 1 == pieces.size();
        PlayClip(pieces[i], stays);
        if (stays) co_return;
        co_await PlayedOut(pieces[i]);
    }
}

void MusicPlayer::PlayLaunchStarted() {
    if (!MayPlay()) return;
    StopMusic();
    // The first piece of a list that can be loaded, whatever its play mode, or null.
    const auto first = [](const char* playlist, const char* none) {
        const MusicPlaylist* found = FindPlaylist(playlist);
        if (!found || found->tracks.empty()) Log::Warning(none);
        const std::vector<Piece> pieces = found ? Load(*found) : std::vector<Piece>();
        return pieces.empty() ? nullptr : pieces[0];
    };
    const Piece intro = first("launchIntro", "No launch intro music tracks in config"),
                loop = first("launchLoop", "No launch loop music tracks in config");
    currentPlaylist = "launch";
    // With an intro the routine handles the rest, even without a loop; a loop alone needs no
    // routine.
    if (intro) main->playlistRoutine = main->Start(main->LaunchSequence(intro, loop));
    else if (loop) main->PlayClip(loop, true);
}

// The loop takes over within one stream, to the sample.
Task<> MusicPlayer::LaunchSequence(Piece intro, Piece loop) {
    // Has to come before SetNext: the source that now plays is the one that the loop is attached
    // to.
    PlayClip(intro, false);
    if (!loop) co_return;
    (source1.IsPlaying() ? source1 : source2).SetNext(loop);
    // Nothing calls PlayClip for the loop, so its title is shown from here, once the intro's
    // length has passed. It belongs to playlistRoutine, and Silence ends it with that.
    co_await RealSeconds(intro->length());
    co_await Announce(loop);
}
