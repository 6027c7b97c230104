#pragma once
#include "masterdata/lookups/Offers.h"
#include "models/Model.h"

namespace Norwend::Zoz {
class PromotionDirector;
}

namespace Norwend::Models {

// What the game presents by itself when the field's screen fades: stories, films and pictures of events and campaigns.
// Urgent ones come before the fade, the others after it.
// What opens windows stands in ui/features/promotion/PromotionModelWindows.cpp.
class PromotionModel : public Model<PromotionModel> {
public:
    using Data = NorwendData::PromotionData;
    static constexpr const char* LoginTimePrefsKey = "PromotionModel.LoginTime";

    ~PromotionModel() override { Cleanup(); }
    void Setup() { IsRegistered = true; }
    bool IsRegistered = false;

    // `onComplete` comes when all that is due has been shown.
    void PlayOnFadeInStart(DateTime scheduleUTC, const Callback<>& onComplete);
    void PlayOnFadeOutStart(DateTime scheduleUTC, const Callback<>& onComplete);
    bool CanPlay(const Data& data, DateTime scheduleJST) const;
    static bool IsBitwiseViewed(const Data& data);
    static bool HasCondition(const NorwendData::PromotionConditionData& data);

    bool IsDailyPromoted() const { return isDailyPromoted; }
    bool IsLoginPromoted() const { return isLoginPromoted; }
    void Cleanup();
    bool IsResetOnDelete() const override { return false; }

private:
    void BeginDay();
    std::vector<Ptr<const Data>> Due(DateTime scheduleUTC, bool isUrgent) const;
    void Play(DateTime scheduleUTC, bool isUrgent, const Callback<>& onComplete);

    Ref<Zoz::PromotionDirector> director;
    bool isDailyPromoted = false, isLoginPromoted = false;  // for the rest of the program's run
};

}  // namespace Norwend::Models
