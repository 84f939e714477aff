// All about a plant, for its cards everywhere: PlantTipUI.
void InGame_plant_tip() {}
