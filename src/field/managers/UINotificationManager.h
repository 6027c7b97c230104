#pragma once
#include <list>
#include <optional>
#include <tuple>

#include "core/Instances.h"
#include "engine/Callback.h"
#include "masterdata/Views.h"
#include "models/achievement/AchievementModel.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/quest/QuestActiveFeedModel.h"
#include "models/quest/QuestInfo.h"

namespace Norwend::Models {
class FieldNotificationModel;
}

namespace Norwend::Zoz {

// The short notices over the field. One is seen at a time: the most important one, or the newest of these. What it
// interrupts begins anew afterwards, unless it is of the same kind. How long one is seen is its widget's business.
class UINotificationManager : public Game::Manager::ManagerBase<UINotificationManager> {
public:
    // The higher, the more important.
    enum class NotificationType {
        None = 0,
        AutoMove = 0,
        FieldSight = 10,
        DuelHeld = 20,
        NewMaterial = 30,
        Library = 40,
        FirstSteps = 45,
        Achievement = 50,
        Material = 60,
        QuestClear = 70,
        FieldWarp = 80,
        BattlePower = 90,
        QuestActiveFeed = 1000,
        Max = 9999,
    };
    enum class State { Idle, Open, Pause };

    // One notice. Its widget is told to show it, and calls `finish` with it when it is over, at once if it can't. A
    // notice that has to go before that is closed.
    class Notification : public Tracked {
    public:
        using Finish = Callback<NotificationType, const Shared<Notification>&>;
        explicit Notification(NotificationType type) : Type(type) {}
        virtual ~Notification() = default;
        virtual void Play(const Shared<Notification>& self, const Finish& finish) const = 0;

        const NotificationType Type;
        Callback<> OnClose;
    };
    using Finish = Notification::Finish;
    template <NotificationType kType, class... Data>
    class NotificationOf : public Notification {
    public:
        using OnPlay = Callback<const Data&..., const Shared<Notification>&, const Finish&>;
        explicit NotificationOf(OnPlay play, Data... data)
            : Notification(kType), play_(std::move(play)), data_(std::move(data)...) {}
        void Play(const Shared<Notification>& self, const Finish& finish) const override {
            std::apply([&](const Data&... data) { play_(data..., self, finish); }, data_);
        }

    private:
        OnPlay play_;
        std::tuple<Data...> data_;
    };
    using Type = NotificationType;
    using Category = Models::AchievementModel::TabCategory;
    using Item = NorwendData::INorwendItemData;
    using NotificationFieldSight = NotificationOf<Type::FieldSight>;
    using NotificationDuelHeld = NotificationOf<Type::DuelHeld>;
    using NotificationNewMaterial = NotificationOf<Type::NewMaterial>;
    using NotificationLibrary = NotificationOf<Type::Library, float>;  // after some seconds
    using NotificationFirstSteps = NotificationOf<Type::FirstSteps>;
    using NotificationAchievement = NotificationOf<Type::Achievement, std::string, Category>;
    using NotificationMaterial = NotificationOf<Type::Material, std::string, std::uint32_t, Item, std::string>;
    using NotificationQuestClear =
        NotificationOf<Type::QuestClear, Shared<Models::QuestInfo>, std::optional<float>>;  // with the time left
    using NotificationFieldWarp = NotificationOf<Type::FieldWarp, std::int32_t, Ptr<const NorwendData::WarpPointData>>;
    using NotificationBattlePower = NotificationOf<Type::BattlePower, Models::BattlePowerNotificationInfo>;
    using NotificationQuestActiveFeed = NotificationOf<Type::QuestActiveFeed, Models::QuestActiveFeedInfo>;

    // Waits for its turn: Add<NotificationLibrary>({this, &Widget::Play}, {this, &Widget::Hide}, 0.5f);
    // What it returns is there until it is over.
    template <class N, class... Data>
    Ref<Notification> Add(const typename N::OnPlay& play, const Callback<>& close, Data&&... data) {
        auto notification = Shared<N>::Make(play, std::forward<Data>(data)...);
        notification->OnClose = close;
        reserveNotifications_.push_back(notification);
        return notification.get();
    }
    // Is seen at once, whatever else is.
    void AddAutoMove(Models::FieldNotificationModel& model, const std::string& next,
                     const Callback<Models::FieldNotificationModel&, const std::string&>& play) const {
        play(model, next);
    }

    void InitializeManager() { Clear(); }
    void FinalizeManager() { Clear(); }
    void OnUpdate();  // each frame of the field
    void Clear();     // the place is left
    void StopAll();
    void Pause(NotificationType type);  // nothing is shown until Resume
    void Resume() { state_ = State::Idle; }

private:
    using Notifications = std::list<Shared<Notification>>;
    static int HighestOf(const Notifications& notifications);
    void Play(int priority);
    void Stop(const Shared<Notification>& notification, bool forceClose);
    void FinishCallBack(NotificationType type, const Shared<Notification>& notification);

    State state_ = State::Idle;
    Notifications reserveNotifications_, executeNotifications_;
};

}  // namespace Norwend::Zoz
