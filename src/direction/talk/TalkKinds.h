#pragma once
#include <deque>

#include "direction/talk/TalkKindInfo.h"

// The kinds of lines that have a time of their own.

// ---- In the field

// The player stands about for long. What he says depends on the time of day.
class FieldProgressRandomTalkKindInfo : public TalkKindInfo {
public:
    explicit FieldProgressRandomTalkKindInfo(float probability) : probability_(probability) {}
    void UpdateField() override;
    bool CanPlay() override;
    using TalkKindInfo::Request;
    void Request() override;

private:
    const float probability_;  // in percent
};

// He comes to where there are others, or other music is played there.
class FieldMobAppearTalkKindInfo : public TalkKindInfo {
public:
    using TalkKindInfo::Request;
    void Request() override;

private:
    static inline std::uint32_t areaId = 0, blockId = 0;
    static inline std::int32_t bgmType = 0;
};

// ---- In battles

// Somebody of the player's side, at times that lie further and further apart.
class BattleSelfRandomTalkKindInfo : public TalkKindInfo {
public:
    BattleSelfRandomTalkKindInfo(float probability, bool hasTimer);
    void UpdateBattle() override;
    void Reset() override;
    bool CanPlay() override;
    using TalkKindInfo::Request;
    void Request() override;

protected:
    virtual std::uint32_t GetTalkKind(const PlayerBattleData& /*speaker*/) const { return Kind; }

private:
    const float probability_, startTime_;
    const bool hasTimer_;
    float elapsedTime = 0, nextRandomCheckTime = 0, addRandomCheckTime = 0;  // seconds
};
class BattleProgressSelfRandomTalkKindInfo : public BattleSelfRandomTalkKindInfo {  // by how well he is
public:
    using BattleSelfRandomTalkKindInfo::BattleSelfRandomTalkKindInfo;

private:
    std::uint32_t GetTalkKind(const PlayerBattleData& speaker) const override;
};

// One line of a monster and one of somebody else at a time.
class VoiceTalkKindInfo : public TalkKindInfo {
public:
    explicit VoiceTalkKindInfo(double delayTime) : delayTime_(delayTime) {}
    using TalkKindInfo::Request;
    void Request(const Line& line) override;

private:
    const double delayTime_;  // seconds
    double characterDelayTime = 0, mobDelayTime = 0;
};

// Somebody, and a creature if there is one.
class BattleRandomVoiceTalkKindInfo : public VoiceTalkKindInfo {
public:
    using VoiceTalkKindInfo::Request;
    using VoiceTalkKindInfo::VoiceTalkKindInfo;
    void Request() override;

protected:
    virtual std::uint32_t GetTalkKind(const PlayerBattleData& /*speaker*/) const { return Kind; }
};
class BattleStartTalkKindInfo : public BattleRandomVoiceTalkKindInfo {
public:
    using BattleRandomVoiceTalkKindInfo::BattleRandomVoiceTalkKindInfo;

private:
    using TalkKindInfo::Play;
    void Play(const Line& line) override;
};
class BattleResultTalkKindInfo : public BattleRandomVoiceTalkKindInfo {
public:
    using BattleRandomVoiceTalkKindInfo::BattleRandomVoiceTalkKindInfo;

private:
    std::uint32_t GetTalkKind(const PlayerBattleData& speaker) const override;
};

class BattleAttackVoiceTalkKindInfo : public TalkKindInfo {
public:
    using TalkKindInfo::Request;
    void Request(const Line& line) override;
};

// ---- In battles of cards

class ColosseumRandomVoiceTalkKindInfo : public VoiceTalkKindInfo {
public:
    using VoiceTalkKindInfo::Request;
    using VoiceTalkKindInfo::VoiceTalkKindInfo;
    void Request() override;
};

// A few wait for their turn, the others are never heard.
class DelayVoiceTalkKindInfo : public TalkKindInfo {
public:
    DelayVoiceTalkKindInfo(double releaseSeconds, std::size_t arrayMax)
        : releaseSeconds_(releaseSeconds), arrayMax_(arrayMax) {}
    using TalkKindInfo::Request;
    void Request(const Line& line) override;
    void UpdateField() override { UpdateStackQueue(); }
    void UpdateBattle() override { UpdateStackQueue(); }
    void Reset() override { playStackQueue.clear(); }  // they are of the battle before

private:
    void UpdateStackQueue();
    const double releaseSeconds_;
    const std::size_t arrayMax_;
    double stackReleaseTime = 0;
    std::deque<Line> playStackQueue;
};
