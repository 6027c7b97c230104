#pragma once
#include <functional>
#include <optional>

#include "engine/Ref.h"
#include "masterdata/Rows.h"

class BattleObjectData;
class NorwendObjectData;
class PlayerBattleData;

// Decides when a line of one kind is said, and chooses it. This one leaves the time to whoever asks.
class TalkKindInfo : public Tracked {
public:
    struct Line {
        std::uint64_t code = 0;  // the series of persons whose lines they are
        Ref<NorwendObjectData> speaker{};
        std::optional<std::uint32_t> kind{};  // none: its own
        bool isForcedPlay = false;
    };

    virtual ~TalkKindInfo() = default;
    bool Enable = false;
    std::uint32_t Kind = 0;

    virtual void UpdateField() {}
    virtual void UpdateBattle() {}
    virtual void Reset() {}
    virtual bool CanPlay() { return Enable; }
    virtual void Request() {}  // it chooses who speaks
    virtual void Request(const Line& line);

protected:
    using LineRow = NorwendData::RealTimeTalkData;
    virtual void Play(const Line& line);
    void Play(const Norwend::Zoz::Rows<LineRow>& rows, const Line& line);
    static Norwend::Zoz::Rows<LineRow> RowsOf(std::uint64_t code, std::uint32_t kind);
    // And those of another kind, if there are any of the first.
    static Norwend::Zoz::Rows<LineRow> RowsOf(std::uint64_t code, std::uint32_t kind, std::uint32_t more);

    // ---- Who may speak
    static Ref<NorwendObjectData> FindFieldPartyCharacter();  // the player's own, unless he fishes
    static std::vector<Ref<PlayerBattleData>> FindBattlePartyCharacters();
    static std::vector<Ref<BattleObjectData>> FindColosseumCharacters();
    template <class T>
    static Ref<T> AnyOf(const std::vector<Ref<T>>& all) {
        return all.empty() ? nullptr : all[ChooseFrom(all.size())];
    }
    static bool IsNight();        // and the sky isn't lit
    static bool IsEventActive();  // a drama, a scene or a film is on

private:
    static std::size_t ChooseFrom(std::size_t count);
};
