#include "game/round/weapons/BulletInterface.h"

#include "game/foundation/ExtensionMethods.h"
#include "game/round/GameManager.h"
#include "game/round/weapons/Ammunition.h"
#include "game/round/weapons/LowerCorner.h"
#include "game/round/weapons/Weapon.h"

namespace Zandrel {

COMPONENT(BulletInterface);

namespace {
constexpr int kFewBullets = 3;  // from here on there are enough
}  // namespace

void BulletInterface::OnCreated() {
    ammunition = object->FindInParents<Ammunition>();
    ammunition->onBulletCountChanged.Add(this, &BulletInterface::OnBulletCountChanged);
    object->FindInParents<Weapon>()->onRemoveWeapon.Add(this, &BulletInterface::Hide);
    if (GameManager::GameRunning) {
        FillLater();
    } else {
        GameManager::onGameStart.Add(this, &BulletInterface::FillLater);
    }
}

void BulletInterface::FillLater() {
    GameManager::onGameStart.Remove(this, &BulletInterface::FillLater);
    ExtensionMethods::CallAfterDelay(this, [this] { Follow(); }, initialDelay);
}

/// What has changed while it was hidden shows now.
void BulletInterface::OnActivated() {
    if (initialBulletsAdded) Follow();
}

void BulletInterface::OnBulletCountChanged() {
    if (initialBulletsAdded && object->IsActiveInHierarchy()) Follow();
}

void BulletInterface::Follow() {
    initialBulletsAdded = true;
    following.Stop();
    following = FollowCount();
}

Routine BulletInterface::FollowCount() {
    while (Shown() < ammunition->BulletAmmo()) {
        AddBullet();
        co_await Seconds(delayBetweenBulletIncrease);
    }
    while (Shown() > std::max(0, ammunition->BulletAmmo())) RemoveBullet();
    Warn();
}

void BulletInterface::AddBullet() {
    Ref<Object> indicator;
    if (indicatorPool.empty()) {
        indicator = Instantiate(bulletIndicatorTemplate, bulletHolder);
    } else {
        indicator = indicatorPool.back();
        indicatorPool.pop_back();
        indicator->SetActive(true);
    }
    indicators.push_back(indicator);
    LayOut();
    Warn();
}

void BulletInterface::RemoveBullet() {
    indicators.back()->SetActive(false);
    indicatorPool.push_back(indicators.back());
    indicators.pop_back();
    LayOut();
}

void BulletInterface::LayOut() {
    object->Find<LowerCorner>()->SetWidth(indicatorDistance * static_cast<float>(Shown()));
    float left = -indicatorDistance * static_cast<float>(Shown() - 1) / 2;
    for (size_t i = 0; i < indicators.size(); i++) {
        indicators[i]->SetLocalPosition(
            {left + indicatorDistance * static_cast<float>(i), indicators[i]->LocalPosition().y});
    }
}

void BulletInterface::Warn() {
    Ref<Picture> picture = ammunition->BulletAmmo() < kFewBullets ? spriteLowOnAmmo : spriteDefault;
    for (Ref<Object> indicator : indicators) indicator->Find<Sprite>()->picture = picture;
}

}  // namespace Zandrel
