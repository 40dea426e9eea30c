# Each capture scene, played with its keys.
capture rise
run 1
expect stompindex = 0
key KeypadEnter
run 4.2
shot rise-climb.png
until stompindex = 5 7
run 2
expect no object logo
run 1
expect object logo
shot rise-logo.png

capture choose
run 2
expect no object awake
key Keypad0
run 0.9
expect no object awake
run 2
expect object awake
expect object asleep
shot choose.png
run 0.2
expect no object asleep

capture halloween
run 0.05
expect object capturethunder(copy)
run 4.5
expect no object capturebat(copy)
run 1
expect object capturebat(copy)
expect object pumpkin
shot halloween.png

capture mutation
run 4
expect object baby
expect object capturebubble(copy)
key Keypad0
run 3.5
expect object grown
expect no object baby
expect no object capturebubble(copy)
shot mutation.png

capture primeval
run 2
expect object amber
expect no object mcglow
shot primeval.png
key Keypad0
run 1
expect no object amber
expect object mcglow

capture title
run 1
expect no object logo
expect no object mccontact
key Keypad0
run 1.5
expect object logo
shot title.png
key Keypad1
expect object mccontact
expect no object logo
key Keypad2
expect object mckestro
expect no object mccontact

capture skin
run 2
expect text txtname "Frostbite"
run 1
shot skin.png
