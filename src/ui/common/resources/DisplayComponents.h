#pragma once
#include "core/types/Features.h"
#include "core/types/Resources.h"
#include "engine/graphics/Text.h"
#include "ui/common/LoadedIcon.h"

namespace Runtime {

// Small components that templates put on their objects.

class CharacterVisualHolder : public engine::Component {
public:
    engine::Task<> InitAsync(int characterId);  ///< ends when the portrait is there

    FIELDS(CharacterVisualHolder, _characterAvatarImage)

private:
    engine::Ref<engine::Image> _characterAvatarImage;
    int _characterId = 0;
};

class PetVisualHolder : public engine::Component {
public:
    engine::Task<> InitAsync(int petId);  ///< -1: no pet

    FIELDS(PetVisualHolder, _petHolderObject, _petAvatarImage)

private:
    engine::Ref<engine::Object> _petHolderObject;
    engine::Ref<engine::Image> _petAvatarImage;
    LoadedIcon _avatar;
};

/// The picture of a resource, loaded each time it is shown: those of events change with the season.
class ResourceVisual : public engine::Component {
public:
    void onEnable() override;

    FIELDS(ResourceVisual, _icon, _resourceType, _moneyType, _isWhite)

private:
    engine::Ref<engine::Image> _icon;
    ResourceType _resourceType = ResourceType::Money;
    MoneyType _moneyType{};  ///< also the id of other things than money
    bool _isWhite = false;   ///< with a white line around it
    LoadedIcon _picture;
};

/// Makes a picture cover an area and keep its proportions.
class ScaleImageUtil : public engine::Component {
public:
    void UpdateUI();

    void onEnable() override;
    void onLateUpdate() override;
    static void describe(engine::Fields<ScaleImageUtil>& f);

private:
    engine::Ref<engine::Rect> _parent, _adjustTransform;
    int32_t _width = 1, _height = 1;
    bool _scaleWithScreenSize = false;  ///< the area is the screen
    bool _initialized = false;
};

/// Shows its objects from a stage on.
class ToggleContentByStage : public engine::Component {
public:
    void onEnable() override;

    FIELDS(ToggleContentByStage, _worldId, _stageId, _visuals)

private:
    int32_t _worldId = 0, _stageId = 0;
    std::vector<engine::Ref<engine::Object>> _visuals;
};

/// Shows its object once a feature is open, or with `_isHide` until then. Its window calls Initialize.
class ToggleContentByUnlockFeature : public engine::Component {
public:
    void Initialize();

    FIELDS(ToggleContentByUnlockFeature, _featureType, _isHide)

private:
    UnlockFeatureType _featureType{};
    bool _isHide = false;
};

/// A text that keeps its words in capitals.
class UpperCase : public engine::Component {
public:
    const std::string& TextValue() const { return _text->text(); }
    void SetTextValue(std::string value);
    void ShowText();  ///< in the log

    FIELDS(UpperCase, _text)
    CALLS(UpperCase, SetTextValue, ShowText)

private:
    engine::Ref<engine::Text> _text;
};

}  // namespace Runtime
