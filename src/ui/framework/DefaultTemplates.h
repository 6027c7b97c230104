#pragma once

// Templates for the windows and interface parts that nobody has drawn yet: the class of each with a child for every
// member, or a plain framed panel with its name. A layout file among the assets comes first. Called once, at the start.
void AddDefaultTemplates();
