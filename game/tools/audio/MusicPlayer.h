// Plays the music of the game, a list of pieces at a time: content/sound/playlists.json. K skips to the next piece.
#pragma once

#include "engine/scene/ComponentType.h"
#include "engine/sound/SoundSource.h"
#include "engine/tasks/Task.h"

enum class PlaylistPlayMode { Random, Sequential_Loop, Sequential_LoopLastTrack };
template <> struct TextForm<PlaylistPlayMode> {
    static std::string Write(PlaylistPlayMode mode);
    static PlaylistPlayMode Read(std::string_view text);
};

struct MusicPlaylist {
    PlaylistPlayMode playMode = PlaylistPlayMode::Random;
    std::vector<std::string> tracks;
    FIELDS(MusicPlaylist, playMode, tracks)
};

class MusicPlayer final : public Component {
public:
    static inline Ref<MusicPlayer> main;

    static void PlayMusicPlaylist(const std::string& playlist);  // "home", "homeReturn" ...; ends the one before
    static void PlayLaunchStarted();                             // a rocket leaves its pad
    static void StopMusic();
    static const std::string& CurrentPlaylist() { return currentPlaylist; }  // "launch" while one leaves; "": none

    MusicPlayer() { main = this; }
    void Play(const MusicPlaylist& playlist);
    std::string CurrentPiece() const;  // the name of its file; "": none

private:
    using Piece = std::shared_ptr<const SoundClip>;
    static std::vector<Piece> Load(const MusicPlaylist& playlist);
    void Silence();
    void PlayClip(const Piece& piece, bool loop);
    static Task<> Announce(Piece piece);
    static Task<> PlayedOut(Piece piece);
    Task<> PlayRandom(std::vector<Piece> pieces);
    Task<> PlaySequential(std::vector<Piece> pieces, bool loopLast);
    Task<> LaunchSequence(Piece intro, Piece loop);

    static inline std::string currentPlaylist;
    SoundSource source1{SoundPath::Music}, source2{SoundPath::Music};  // a new piece begins on the idle one
    Routine playlistRoutine, announcement;
};
