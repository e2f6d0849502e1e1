#pragma once
#include <vector>

#include "engine/scene/Object.h"

namespace engine {
class Material;
class Model;
}  // namespace engine

namespace Runtime {

/// Makes all models of a thing golden or divine, and gives them back the look that they were made with.
class ModelLook {
public:
    void Remember(const engine::Object& thing);
    void Cover(const engine::Ref<engine::Material>& material);
    void Restore();

private:
    struct Part {
        engine::Ref<engine::Model> model;
        std::vector<engine::Ref<engine::Material>> materials;
    };
    std::vector<Part> _parts;
};

}  // namespace Runtime
