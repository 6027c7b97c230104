#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"

// Somebody in the battle of cards that needs no server: a plain shape. He goes over one of two bridges to his enemies,
// who stand beside him in the tree, and hits whoever is in his way until that one falls.
class ColosseumOfflineAI : public NorwendBehaviour {
public:
    enum class DynamicallyState { Wait, Search, Attack };
    struct Data {
        int hp = 0, damage = 0, block = 0;
        float moveSpeed = 0, attackSpeed = 0;  // the latter: seconds between two hits
        bool flies = false;
    };
    void BornInitialize(bool isUser, DynamicallyState state);  // by chance as strong as any other
    void SetCardOpen() { isCardOpen_ = true; }                 // he begins
    void ReceiveDamage(int damage);
    Event<ColosseumOfflineAI&, int> OnReceiveDamage;  // how much got through
    bool IsUser() const { return isUser_; }
    int Cost = 0;  // of the card that has brought him
    Data myData;

private:
    void OnFrame() override;
    void Search();
    void Attack();
    void Walk(Vector3 to);
    std::vector<ColosseumOfflineAI*> Enemies() const;

    DynamicallyState state_ = DynamicallyState::Wait;
    Ref<ColosseumOfflineAI> goal_, enemy_;  // whom he has set out for, and whom he hits
    Vector3 bridge_;
    float attackTimer_ = 0;
    bool isUser_ = true, isCardOpen_ = false, isOverBridge_ = false;
};
