#pragma once
#include "app/ui/BaseModal.h"
#include "core/types/Resources.h"
#include "events/mini_events/zombie_hunt/ZombieHuntCatchArea.h"
#include "events/mini_events/zombie_hunt/ZombieHuntWindowData.h"

namespace engine {
class Button;
class Slider;
class Text;
}  // namespace engine

namespace Runtime {

class ModelPreview;
class ZombieHuntField;
struct ZombieHuntZonePictures;

/// One attempt to catch one zombie: the player stops a sliding handle over the catch area.
class ZombieHuntGameplayModal : public BaseModal<ZombieHuntGameplayModalData> {
public:
    using Data = ZombieHuntGameplayModalData;

    CatchResult ResultOfPress() const;  ///< if it came now
    bool IsCanCatch() const { return ResultOfPress() == CatchResult::Success; }
    /// Holds handle and area where they are, so that the next press does what IsCanCatch said.
    void StopForTut() { Freeze(true); }
    void ResetAfterTut() { Freeze(false); }

    void onUpdate() override;

    static void describe(engine::Fields<ZombieHuntGameplayModal>& f);

private:
    struct CatchAreaData {
        int32_t zoneId = 0;
        RarityType rarityType{};
        std::vector<std::string> catchAreas;  ///< templates; each step closer takes the next
        FIELDS(CatchAreaData, zoneId, rarityType, catchAreas)
    };

    engine::Task<> BaseInitialize(engine::Ref<Data> data) override;
    void BindControls();
    engine::Task<> GenerateZombieAsync();
    void ShowCatchArea();
    void RemoveCatchArea();
    void Freeze(bool isFrozen);
    void SetSlow(bool isSlow);
    void SlowByTicket();
    void ShowCaption(std::string_view key);

    void OnCatch();
    void UseTry();  ///< once, by a hit, a miss or leaving early
    engine::Task<> PresentSuccess();
    engine::Task<> PresentGetCloser();
    engine::Task<> PresentFailed();
    engine::Task<> PlayFootsteps();

    float _moveSpeed = 1, _slowDownFactor = 0.5f;
    engine::Ref<engine::Button> _closeButton, _pauseButton, _slowAdsButton, _slowButtonByResource;
    engine::Ref<engine::Rect> _handle, _handleContainer, _catchAreaContainer;
    engine::Ref<ZombieHuntZonePictures> _zonePictures;
    engine::Ref<ModelPreview> _preview;
    engine::Ref<engine::Slider> _distanceSlider;
    engine::Ref<engine::Text> _notiText, _slowResourceText;
    engine::Ref<engine::Object> _notiContainer, _slowButtonContainer;
    std::vector<engine::Ref<engine::Object>> _slowIconGameObjects;
    std::vector<CatchAreaData> _catchAreaDatas;

    engine::Ref<Data> _data;
    engine::Ref<ZombieHuntField> _field;
    engine::Ref<ZombieHuntCatchArea> _currentCatchArea;
    std::vector<std::string> _catchAreas;
    size_t _currentCatchAreaIndex = 0;
    float _direction = 1;
    bool _isApplySlow = false, _isProcessingVisual = false, _isStoppingForTut = false, _isTryUsed = false;
};

}  // namespace Runtime
