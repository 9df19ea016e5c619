/*
 * Shows or hides scene objects once, as their component is created or started, depending on the
 * game and on the fixed choice of mobile over browser.
 */
#include "GraphicsSwitchers.h"

#include "app/services/ServiceProvider.h"

namespace app {

REGISTER(ProjectGraphicsSwitcher)
REGISTER(PlatformGraphicsSwitcher)
REGISTER(EnableObjectByWebglSocial)
REGISTER(EnableObjectIfVKWebgl)
REGISTER(StrongReference)

static void SetActive(const SceneObjects& objects, bool active) {
  for (const auto& object : objects)
    if (object) object->SetActive(active);
}

// An object may belong to several games.
void ProjectGraphicsSwitcher::OnCreate() {
  const SceneObjects* own =
      ServiceProvider::ChooseForProject(&velmoraObjects, &cobbletonObjects, &duskwaterObjects);
  // The other games' objects are hidden first and the own ones shown last, so an object shared by
  // two games ends up visible.
  for (const SceneObjects* objects : {&velmoraObjects, &cobbletonObjects, &duskwaterObjects})
    if (objects != own) SetActive(*objects, false);
  SetActive(*own, true);
}

void PlatformGraphicsSwitcher::OnStart() {
  SetActive(mobileObjects, true);
  SetActive(webglObjects, false);
}

// With `invert` false the object is hidden, with true it is shown.
void EnableObjectByWebglSocial::OnStart() { SetActive({objectToControl}, invert); }
void EnableObjectIfVKWebgl::OnStart() { SetActive({objectToControl}, false); }

}  // namespace app
