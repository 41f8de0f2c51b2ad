/*
 * Creates the dialog windows once from a single template and shows one at a time, using the dialog
 * type as the index into m_Windows. The chosen option comes back through OnOption, which passes it
 * to the handler given with the current dialog.
 */
#include "ui/lite/DialogManager.h"

#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/Template.h"

REFLECT(KeltraLite::UI::DialogManager)
{}

namespace KeltraLite::UI
{
void DialogManager::OnCreate()
{
    MonoSingleton::OnCreate();
    if (!GetIsInstance())
        return;
    if (const std::shared_ptr<Template> canvas = Resources::Get().Load<Template>("UI/DialogCanvas"))
        for (DialogWindow* window : canvas->Instantiate(&GetGameObject()).GetAllBelow<DialogWindow>(true))
        {
            window->onDialogOptionSelected.Add(this, &DialogManager::OnOption);
            // The order in the template sets the index: Type1 takes the first window found, Type2
            // the second.
            m_Windows.emplace_back(window);
        }
}

void DialogManager::ShowDialog(const Data::DialogWindowData& data, std::function<void(const std::string& option)> onOption)
{
    if (m_Shown && m_CurrentDialogData == data)
        return;
    // Passing the stored data makes the comparison in HideDialog succeed, so whatever is shown
    // gets hidden.
    HideDialog(m_CurrentDialogData);

    const std::size_t type = static_cast<std::size_t>(data.type);
    if (type >= m_Windows.size())
        return;
    m_Shown                = m_Windows[type];
    m_CurrentDialogData    = data;
    m_CurrentWindowListner = std::move(onOption);
    m_Shown.Get()->InitializeDialog(data);
    m_Shown.Get()->Show();
}

void DialogManager::HideDialog(const Data::DialogWindowData& data)
{
    if (DialogWindow* window = m_Shown.Get(); window && m_CurrentDialogData == data)
    {
        m_Shown = nullptr;
        window->Hide();
    }
}

void DialogManager::OnOption(const std::string& option)
{
    // The handler may already open the next dialog.
    const auto onOption = m_CurrentWindowListner;
    // The window has already hidden itself, so only the handle is cleared. This has to precede the
    // handler, or a dialog opened there would be forgotten.
    if (m_CurrentDialogData.hideOnOptionSelected || option == "CLOSE")
        m_Shown = nullptr;
    if (onOption)
        onOption(option);
}
}
